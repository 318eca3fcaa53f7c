using Engine;
using Engine.Assets;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;

namespace Tools.Levels;

/// <summary>Makes the map picture of a scene, and tells what part of the world it covers. It sits on an orthographic camera that looks down.</summary>
public sealed class MinimapMaker : ScriptComponent
{
    /// <summary>What paths of the project begin with; it stands for <see cref="AppPaths.Data"/>.</summary>
    private const string DataFolder = "Assets/";

    /// <summary>The scene that the picture is for.</summary>
    public int mapId;

    public string? fileName;
    public Camera? mCamera;
    public RenderTexture? mRenderTex;
    public string textureFileFold = "Assets/arts/gui/tex_all/minimap_pics";

    /// <summary>The picture. Its larger version for artists lies beside it.</summary>
    public string textureFilePath = "Assets/arts/gui/tex_all/minimap_pics/scene1024.png";

    public int targetPixelWidth = 1024;
    public int targetPixelHeight = 576;

    /// <summary>In the world, as everything below. Until the next remark it is computed.</summary>
    public float minimapWidth = 512f;

    public float minimapHeight = 512f;
    public int artsTargetPixelWidth = 2048;
    public int artsTargetPixelHeight = 2048;
    public Vector3 cameraPos;
    public float cameraSize = 100f;

    /// <summary>The lower left corner of the picture on the ground, x and z.</summary>
    public Vector2 startPosTarget;

    /// <summary>Where that corner would be if the camera weren't turned.</summary>
    public Vector2 startPos;

    /// <summary>In degrees.</summary>
    public float minimapRotation;

    /// <summary>How much the small map in the game shows. Designers set it.</summary>
    public float minimapRadius = 20f;

    /// <summary>The one on the same object when none is set.</summary>
    public Camera? MyCamera
    {
        get => mCamera.Exists() ? mCamera : mCamera = GetComponent<Camera>();
        set => mCamera = value;
    }

    public void CaculatePositions()
    {
        Camera camera = MyCamera ?? throw new InvalidOperationException($"{this} needs a camera");
        cameraPos = camera.Transform.Position;
        cameraSize = camera.OrthographicSize;
        minimapHeight = cameraSize * 2f;
        minimapWidth = minimapHeight * targetPixelWidth / targetPixelHeight;
        Vector2 middle = new(cameraPos.X, cameraPos.Z), corner = new Vector2(minimapWidth, minimapHeight) / -2f;
        startPos = middle + corner;
        minimapRotation = 0f - camera.Transform.EulerAngles.Y;
        startPosTarget = middle + Vector2.Transform(corner, Matrix3x2.CreateRotation(minimapRotation * Scalar.DegreesToRadians));
    }

    /// <summary>Computes the map's place in the world, and draws and saves both of its pictures.</summary>
    public void CreateMinimapTex()
    {
        CaculatePositions();
        CreateRenderTexture(targetPixelWidth, targetPixelHeight);
        TargetTextureToPng(0);
        (artsTargetPixelWidth, artsTargetPixelHeight) = (targetPixelWidth * 2, targetPixelHeight * 2);
        CreateRenderTexture(artsTargetPixelWidth, artsTargetPixelHeight);
        TargetTextureToPng(1);
    }

    /// <summary>Lets the camera draw into a picture of its own.</summary>
    public void CreateRenderTexture(int width, int height)
    {
        RenderTexture.ReleaseTemporary(mRenderTex);
        mRenderTex = RenderTexture.GetTemporary(width, height, depthBits: 24, RenderTextureFormat.ARGB32);
        mRenderTex.Name = "temp minimap texture";
        if (MyCamera is { } camera)
            camera.TargetTexture = mRenderTex;
        else
            Log.Error("camera for projector is null!");
    }

    /// <summary>Draws what the camera sees and saves it.</summary>
    /// <param name="index">0: as <see cref="textureFilePath"/>. Others are further versions, with the number at the end of their names.</param>
    public void TargetTextureToPng(int index)
    {
        if (MyCamera is not { TargetTexture: { } target } camera)
            return;
        camera.Render();
        Texture2D picture = new(target.Width, target.Height, TextureFormat.RGB24, mipmaps: false);
        RenderTexture? active = RenderTexture.Active;
        RenderTexture.Active = target;
        picture.ReadPixels(new(0f, 0f, target.Width, target.Height));
        RenderTexture.Active = active;
        string path = PathOf(index);
        SafeFile.Write(path, picture.EncodeToPng());
        picture.DestroyNow();
        Log.Info($"the map of {target.Width} x {target.Height} pixels is in {path}");
    }

    public override void OnDestroy() => RenderTexture.ReleaseTemporary(mRenderTex);

    private string PathOf(int index)
    {
        string path = textureFilePath.StartsWith(DataFolder, StringComparison.Ordinal)
            ? Path.Join(AppPaths.Data, textureFilePath[DataFolder.Length..])
            : textureFilePath;
        return index == 0 ? path : Path.ChangeExtension(path, null) + $"_{index}" + Path.GetExtension(path);
    }
}
