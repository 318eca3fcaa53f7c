using Engine.Rendering.Textures;
using Engine.Scene.Saving;

namespace Engine.Rendering.Views;

/// <summary>Looks at the scene from its object's place along its forward direction, and draws what it sees.</summary>
/// <remarks>
/// Cameras that are on draw every frame, lower <see cref="Depth"/> first, each over the picture so far unless it clears.
/// Screen points are in pixels from the lower left corner, viewport points in fractions; z is the distance ahead.
/// </remarks>
[ForScripts]
public sealed partial class Camera : Behaviour, IListed<Camera>
{
    public const string MainTag = "MainCamera";

    private readonly float[] _layerCullDistances = new float[Layers.Count];

    /// <summary>The first camera that is on and tagged "MainCamera"; none when absent.</summary>
    public static Camera? Main
    {
        get
        {
            foreach (Camera camera in World.Active<Camera>())
            {
                if (camera.GameObject.CompareTag(MainTag))
                    return camera;
            }
            return null;
        }
    }

    /// <summary>The camera that is drawing at this moment; none in between.</summary>
    public static Camera? Current { get; internal set; }

    /// <summary>All cameras that are on, in drawing order.</summary>
    public static Camera[] All
    {
        get
        {
            List<Camera> cameras = [];
            CollectActive(cameras);
            return [.. cameras];
        }
    }

    /// <summary>Higher numbers draw later.</summary>
    [Saved]
    public float Depth { get; set; }

    [Saved]
    public CameraClear Clear { get; set; } = CameraClear.Sky;

    [Saved]
    public Color BackgroundColor { get; set; } = new(0.19f, 0.3f, 0.47f, 0f);

    /// <summary>The layers that it sees, a bit each.</summary>
    [Saved]
    public int CullingMask { get; set; } = Layers.All;

    /// <summary>From top to bottom, in degrees.</summary>
    [Saved]
    public float FieldOfView { get; set => field = Math.Clamp(value, 0.01f, 179f); } = 60f;

    [Saved]
    public float NearPlane { get; set; } = 0.3f;

    [Saved]
    public float FarPlane { get; set; } = 1000f;

    [Saved]
    public bool IsOrthographic { get; set; }

    /// <summary>Half of the height that an orthographic camera sees.</summary>
    [Saved]
    public float OrthographicSize { get; set; } = 5f;

    /// <summary>The part of the target that it draws to, in fractions; may reach beyond its edges.</summary>
    [Saved]
    public Rect Viewport { get; set; } = new(0f, 0f, 1f, 1f);

    /// <summary>What nothing covers of the picture, in fractions of it: with image effects, the rest needn't be painted.</summary>
    public Rect Shown { get; set; } = new(0f, 0f, 1f, 1f);

    /// <summary>The part of its last picture in which everything lies that it saw, in fractions; known of orthographic cameras with a replacement shader.</summary>
    internal Rect SeenArea { get; set; } = new(0f, 0f, 1f, 1f);

    /// <summary>None: the screen.</summary>
    [Saved]
    public RenderTexture? TargetTexture { get => field.IfExists(); set; }

    [Saved]
    public DepthTextures DepthTextures { get; set; }

    /// <summary>Whether image effects see values above 1, as bloom needs them; costs a copy of the picture.</summary>
    [Saved]
    public bool AllowsHdr { get; set; }

    /// <summary>A wish for smooth edges, which content and scripts may state; <see cref="Quality.AntiAliasing"/> decides for the whole screen.</summary>
    [Saved]
    public bool AllowsAntiAliasing { get; set; } = true;

    /// <summary>A wish to leave out what stands behind other things; without data for that in a scene, everything ahead is drawn.</summary>
    [Saved]
    public bool UsesOcclusionCulling { get; set; } = true;

    /// <summary>For each layer how far it is seen; 0: up to the far plane.</summary>
    /// <remarks>Gives a copy; set the whole list to change it.</remarks>
    [Saved]
    public float[] LayerCullDistances
    {
        get => [.. _layerCullDistances];
        set
        {
            if (value.Length != Layers.Count)
                throw new ArgumentException($"{Layers.Count} distances are needed, one for each layer", nameof(value));
            value.CopyTo(_layerCullDistances, 0);
        }
    }

    /// <summary>Takes over all settings of another camera, its placement included.</summary>
    public void CopyFrom(Camera other)
    {
        Depth = other.Depth;
        Clear = other.Clear;
        BackgroundColor = other.BackgroundColor;
        CullingMask = other.CullingMask;
        FieldOfView = other.FieldOfView;
        NearPlane = other.NearPlane;
        FarPlane = other.FarPlane;
        IsOrthographic = other.IsOrthographic;
        OrthographicSize = other.OrthographicSize;
        Viewport = other.Viewport;
        Shown = other.Shown;
        TargetTexture = other.TargetTexture;
        DepthTextures = other.DepthTextures;
        AllowsHdr = other.AllowsHdr;
        AllowsAntiAliasing = other.AllowsAntiAliasing;
        UsesOcclusionCulling = other.UsesOcclusionCulling;
        other._layerCullDistances.CopyTo(_layerCullDistances, 0);
        _aspect = other._aspect;
        _projection = other._projection;
        _worldToCamera = other._worldToCamera;
        Transform.Position = other.Transform.Position;
        Transform.Rotation = other.Transform.Rotation;
    }

    /// <remarks>From the first camera on, the world is drawn.</remarks>
    public override void OnEnable() => World.Current.System<RenderSystem>();
}
