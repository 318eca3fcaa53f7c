using Engine.Rendering;
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;

namespace Client.Fx.Reflections;

/// <summary>Planar reflection: makes the surface on its object a mirror, whose materials show "_ReflectionTex". Drawn only for cameras that see it.</summary>
/// <remarks>Mirrors don't see each other's pictures.</remarks>
public sealed class MirrorReflection : ScriptComponent
{
    private static bool _isDrawing; // on only within a call

    private readonly Dictionary<Camera, Camera> _cameras = []; // each with the one that sees its picture in the mirror
    private RenderTexture? _picture;

    /// <summary>Whether the lower side mirrors.</summary>
    public bool flipYAxis;

    /// <summary>Leaves out the sun's shadows, which takes half the time.</summary>
    public bool m_DisablePixelLights = true;

    /// <summary>Pixels in each direction.</summary>
    public int m_TextureSize = 256;

    /// <summary>How far the mirror lies before its surface.</summary>
    public float m_ClipPlaneOffset = 0.07f;

    /// <summary>The only camera that the mirror works for; none: whoever looks.</summary>
    public GameObject? main_camera;

    /// <summary>What is mirrored.</summary>
    public int m_ReflectLayers = Layers.All;

    /// <summary>What is behind everything: 1 the viewer's sky, 2 his background colour, anything else as he has it.</summary>
    public int CameraClearFlage = 2;

    public Shader? replacementShader => field.Exists() ? field : field = Shader.Find("Lumivale/RealtimeReflectionReplacement");

    public override void OnBeforeDrawn()
    {
        if (_isDrawing || GetComponent<Renderer>() is not { Enabled: true, SharedMaterial: not null } surface || FindSource() is not { } source)
            return;
        if (!source.Enabled && main_camera.Exists())
        {
            FreeAll();
            return;
        }
        Camera mirrored = PrepareCamera(source);
        int lights = Quality.PixelLightCount;
        try
        {
            _isDrawing = true;
            if (m_DisablePixelLights)
                Quality.PixelLightCount = 0;
            mirrored.Render();
        }
        finally
        {
            Quality.PixelLightCount = lights;
            _isDrawing = false;
        }
        foreach (Material? material in surface.SharedMaterials)
        {
            if (material is not null && material.HasProperty("_ReflectionTex"))
                material.SetTexture("_ReflectionTex", _picture);
        }
    }

    public override void OnDisable() => FreeAll();

    private Camera? FindSource() => main_camera.Exists() && main_camera.GetComponent<Camera>() is { } chosen ? chosen : Camera.Current;

    private Camera PrepareCamera(Camera source)
    {
        int size = Math.Clamp(m_TextureSize, 1, 4096);
        if (!_picture.Exists() || _picture.Width != size)
        {
            _picture?.DestroyNow();
            _picture = new(size, size, 16) { Name = $"__MirrorReflection{InstanceId}" };
        }
        if (!_cameras.TryGetValue(source, out Camera? mirrored) || !mirrored.Exists())
        {
            Free(static source => !source.Exists());
            mirrored = new GameObject($"Mirror Refl Camera id{InstanceId} for {source.InstanceId}").AddComponent<Camera>();
            mirrored.Enabled = false;
            _cameras[source] = mirrored;
        }
        mirrored.CopyFrom(source);
        mirrored.Enabled = false;
        mirrored.DepthTextures = DepthTextures.None;
        mirrored.Viewport = new(0f, 0f, 1f, 1f);
        mirrored.Aspect = source.Aspect;
        mirrored.Clear = CameraClearFlage switch { 1 => CameraClear.Sky, 2 => CameraClear.Color, _ => source.Clear };
        if (mirrored.Clear == CameraClear.Sky)
            mirrored.GameObject.GetOrAddComponent<CameraSky>().Material = source.GetComponent<CameraSky>()?.Material;
        mirrored.CullingMask = m_ReflectLayers;
        mirrored.TargetTexture = _picture;
        new MirrorPlane(Transform.Position, flipYAxis ? -Transform.Up : Transform.Up, m_ClipPlaneOffset).Aim(mirrored, source);
        return mirrored;
    }

    private void FreeAll()
    {
        _picture?.DestroyNow();
        _picture = null;
        Free(static _ => true);
    }

    /// <summary>Lets go of the cameras of some viewers.</summary>
    private void Free(Predicate<Camera> isFree)
    {
        foreach ((Camera source, Camera mirrored) in _cameras)
        {
            if (!isFree(source))
                continue;
            mirrored.IfExists()?.GameObject.DestroyNow();
            _cameras.Remove(source);
        }
    }
}
