using Engine.Rendering.Drawing;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;

namespace Engine.Rendering.Views;

public sealed partial class Camera
{
    private static readonly PerWorld<Action<Camera>?> BeforeCull = new(), AfterRender = new();

    private readonly List<(CameraEvent When, CommandBuffer Buffer)> _commandBuffers = [];
    private RenderTexture? _depthTexture;
    private DrawOptions _replacement = new();
    private bool _isDrawing;

    /// <summary>Raised before a camera finds out what it sees; shader values set here hold for its picture.</summary>
    public static event Action<Camera>? CullStarting { add => BeforeCull.Value += value; remove => BeforeCull.Value -= value; }

    /// <summary>Raised after a camera has drawn the scene, before its image effects.</summary>
    public static event Action<Camera>? RenderFinished { add => AfterRender.Value += value; remove => AfterRender.Value -= value; }

    /// <summary>Whether its image effects can see how far away things are.</summary>
    [NotForScripts]
    public bool HasDepthTexture => (DepthTextures & DepthTextures.Depth) != 0;

    internal bool HasCommandBuffers => _commandBuffers.Count > 0;

    internal ReadOnlySpan<float> CullDistances => _layerCullDistances;

    /// <summary>Draws all of its picture now, whether the camera is on or not; also from inside another camera's drawing, but not from inside its own.</summary>
    public void Render() => Render(_replacement);

    /// <summary>Draws now, with one shader in place of all others.</summary>
    /// <param name="replacement">Reads the values of each object's own material.</param>
    /// <param name="tag">Draws only shaders that have the replacement's value for this tag. Empty: all.</param>
    public void RenderWithShader(Shader? replacement, string tag = "") => Render(new DrawOptions { Replacement = replacement, ReplacementTag = tag });

    /// <summary>Draws with one shader in place of all others from now on.</summary>
    /// <param name="replacement">Reads the values of each object's own material.</param>
    /// <param name="tag">Draws only shaders that have the replacement's value for this tag. Empty: all.</param>
    /// <param name="lastQueue">Draws nothing whose own <see cref="RenderQueue"/> is later.</param>
    public void SetReplacementShader(Shader replacement, string tag = "", int lastQueue = int.MaxValue)
        => _replacement = new() { Replacement = replacement, ReplacementTag = tag, LastQueue = lastQueue };

    /// <summary>Lets a command buffer run at one point of every drawing, until it is removed.</summary>
    public void AddCommandBuffer(CameraEvent when, CommandBuffer buffer) => _commandBuffers.Add((when, buffer));

    public void RemoveCommandBuffer(CameraEvent when, CommandBuffer buffer) => _commandBuffers.Remove((when, buffer));

    internal static void AnnounceCull(Camera camera) => Announce(BeforeCull.Value, camera);

    internal static void AnnounceRendered(Camera camera) => Announce(AfterRender.Value, camera);

    /// <summary>Draws for a frame: what is new may be missing until other cores have compiled its shader.</summary>
    internal void RenderFrame() => Render(_replacement with { MayWait = World.Current.System<RenderSystem>().MayLeaveOut });

    /// <summary>Fills a list with the cameras that are on, in drawing order.</summary>
    internal static void CollectActive(List<Camera> cameras)
    {
        cameras.Clear();
        foreach (Camera camera in World.Active<Camera>()) // few, and mostly in order already
        {
            int index = cameras.Count;
            while (index > 0 && cameras[index - 1].Depth > camera.Depth)
                index--;
            cameras.Insert(index, camera);
        }
    }

    /// <summary>The texture for the distances of what this camera sees, in the size of its picture.</summary>
    internal RenderTexture TakeDepthTexture()
    {
        if (!_depthTexture.Exists() || _depthTexture.Width != PixelWidth || _depthTexture.Height != PixelHeight)
        {
            _depthTexture?.DestroyNow();
            _depthTexture = new(PixelWidth, PixelHeight, 24, RenderTextureFormat.Depth) { Name = "depth", Filter = TextureFilter.Point };
        }
        return _depthTexture;
    }

    internal void RunCommandBuffers(CameraEvent when, RenderTexture target)
    {
        foreach ((CameraEvent at, CommandBuffer buffer) in _commandBuffers)
        {
            if (at == when)
                buffer.Run(target);
        }
    }

    public override void OnDestroy() => _depthTexture?.DestroyNow();

    private static void Announce(Action<Camera>? handlers, Camera camera)
    {
        foreach (Action<Camera> handler in Delegate.EnumerateInvocationList(handlers))
            Guard.Run(camera, handler);
    }

    private void Render(in DrawOptions options)
    {
        if (PixelWidth <= 0 || PixelHeight <= 0)
            return;
        if (_isDrawing)
        {
            Log.Error("A camera can't draw itself while it is drawing", this);
            return;
        }
        RenderSystem system = World.Current.System<RenderSystem>();
        (Camera? outer, RenderTexture? target) = (Current, RenderTexture.Active);
        CameraPass pass = system.BeginPass();
        ScenePicture picture = new(this, options.Replacement);
        try
        {
            _isDrawing = true;
            Current = this;
            RenderTexture.Active = picture.Texture ?? TargetTexture;
            pass.Draw(system, this, picture, options);
        }
        finally
        {
            _isDrawing = false;
            picture.End();
            (Current, RenderTexture.Active) = (outer, target);
            system.EndPass();
        }
    }
}
