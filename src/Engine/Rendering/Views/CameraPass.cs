using Engine.Rendering.Drawing;
using Engine.Rendering.Lighting;
using Engine.Rendering.Materials;
using Engine.Rendering.Meshes;
using Engine.Rendering.Renderers;
using Engine.Rendering.Textures;
using Engine.UI.Immediate;

namespace Engine.Rendering.Views;

/// <summary>One drawing of one camera: finds what it sees, draws that, and lets the image effects change the picture.</summary>
internal sealed class CameraPass
{
    private static readonly int DepthTextureId = Shader.PropertyToId("_CameraDepthTexture");

    private readonly List<Renderer> _visible = [];
    private readonly DrawList _list = new();
    private readonly ImageEffects _effects = new();
    private FrameData _frame;
    private Texture? _depthTexture;

    public void Draw(RenderSystem system, Camera camera, in ScenePicture picture, in DrawOptions options)
    {
        _depthTexture = Shader.Globals.GetTexture(DepthTextureId);
        Camera.AnnounceCull(camera);
        camera.GameObject.Call(RenderCalls.BeforeCull);
        Light? sun = Light.SunOf(camera.CullingMask);
        if (camera == Camera.Main)
            system.Shadow.Draw(system, camera, sun);
        FindVisible(system, camera);
        if (options.Replacement is not null && camera.IsOrthographic)
            camera.SeenArea = FindSeenArea(camera);
        camera.GameObject.Call(RenderCalls.BeforeRender);
        foreach (Renderer renderer in _visible)
        {
            RenderSystem.AnnounceVisibility(renderer); // what that changes is part of the first picture already
            if (!renderer.IsGone)
                renderer.GameObject.Call(RenderCalls.BeforeDrawn);
        }

        _list.Begin(camera, hasReplacement: options.Replacement is not null);
        CollectItems(_visible, _list);
        system.AddOthers(camera, _list);
        if (options.Replacement is null)
        {
            AddSky(camera);
            int surfaces = _list.Items.Length;
            foreach (Projector projector in World.Active<Projector>())
            {
                if (projector.IsActiveAndEnabled && (camera.CullingMask >> projector.GameObject.Layer & 1) != 0)
                    projector.Draw(_list, surfaces);
            }
        }

        _frame = FrameDataFactory.For(camera, sun, system.Shadow);
        if (picture.Texture?.DepthTexture is { } depth)
            HandOver(depth);
        else if (camera.HasDepthTexture)
            DrawDepthTexture(camera, options.MayWait);
        if (!_list.Items.IsEmpty || !system.IsPaintedOver(camera))
            DrawScene(camera, picture, options, system.Shadow.Exists, system.IsSwitchingShadows);

        camera.GameObject.Call(RenderCalls.AfterRender);
        Camera.AnnounceRendered(camera);
        _effects.Run(camera, picture);
    }

    /// <summary>Goes on after another camera has drawn in the middle of this drawing.</summary>
    public void Resume()
    {
        Graphics.Device.SetFrame(_frame);
        if (Shader.Globals.GetTexture(DepthTextureId) != _depthTexture)
            Shader.Globals.SetTexture(DepthTextureId, _depthTexture);
    }

    /// <summary>Draws what lies on top of the finished screen, in its pixels.</summary>
    public void DrawOverlay(RenderSystem system)
    {
        _list.Begin(camera: null);
        system.AddOthers(camera: null, _list);
        ImmediateGui.Draw(_list);
        if (_list.Items.IsEmpty)
            return;
        Graphics.SetTarget(null, Graphics.WholeOf(null));
        Graphics.Device.Clear(color: null, depth: true);
        Graphics.Device.SetFrame(FrameDataFactory.ForOverlay());
        _list.Draw(new() { Features = ShaderFeatures.None, MayWait = system.MayLeaveOut });
    }

    /// <summary>Lets renderers add what they draw; a faulty one costs only itself.</summary>
    internal static void CollectItems(List<Renderer> renderers, DrawList list)
    {
        foreach (Renderer renderer in renderers)
        {
            if (!renderer.IsActiveAndEnabled) // a callback may have switched it off
                continue;
            Guard.Run(renderer, list, static (renderer, list) => renderer.Draw(list));
        }
    }

    private static ShaderFeatures FeaturesNow(bool hasShadows)
    {
        ShaderFeatures features = ShaderFeatures.All;
        if (!RenderSettings.Fog)
            features &= ~ShaderFeatures.Fog;
        if (!hasShadows)
            features &= ~ShaderFeatures.Shadows;
        if (!hasShadows || !Quality.SoftShadows)
            features &= ~ShaderFeatures.SoftShadows;
        return features;
    }

    private void FindVisible(RenderSystem system, Camera camera)
    {
        _visible.Clear();
        Frustum frustum = new(camera.WorldToCamera * camera.Projection);
        Vector3 position = camera.Transform.Position;
        ReadOnlySpan<float> distances = camera.CullDistances;
        foreach (Renderer renderer in system.Renderers.In(frustum, camera.CullingMask))
        {
            float distance = distances[renderer.GameObject.Layer];
            if (renderer.ShadowCasting == ShadowCasting.ShadowsOnly || (distance > 0f && DistanceTo(renderer.Bounds) > distance)
                || renderer.IsHiddenByLod(camera))
                continue;
            system.Renderers.NoteSeen(renderer);
            _visible.Add(renderer);
        }

        float DistanceTo(in Bounds bounds) => Vector3.Distance(bounds.Center, position) - bounds.Extents.Length();
    }

    private Rect FindSeenArea(Camera camera)
    {
        if (_visible.Count == 0)
            return default;
        Matrix4x4 view = camera.WorldToCamera * camera.Projection * Matrix4x4.CreateTranslation(1f, 1f, 0f) * Matrix4x4.CreateScale(0.5f);
        Vector2 low = Vector2.One, high = Vector2.Zero, margin = new Vector2(2f) / camera.PixelRect.Size; // for soft edges
        foreach (Renderer renderer in _visible)
        {
            Bounds seen = renderer.Bounds.Transform(view);
            (low, high) = (Vector2.Min(low, seen.Min.AsVector2()), Vector2.Max(high, seen.Max.AsVector2()));
        }
        return Rect.FromMinMax(Vector2.Max(low - margin, Vector2.Zero), Vector2.Min(high + margin, Vector2.One));
    }

    private void AddSky(Camera camera)
    {
        if (camera.Clear != CameraClear.Sky)
            return;
        Material? own = camera.GetComponent<CameraSky>() is { IsActiveAndEnabled: true } sky ? sky.Material : null;
        _list.Add(new()
        {
            Mesh = PrimitiveMeshes.Get(PrimitiveKind.Quad),
            Material = own.Exists() ? own : RenderSettings.Sky.Exists() ? RenderSettings.Sky : BuiltInMaterials.Sky,
            Matrix = Matrix4x4.Identity,
        });
    }

    private void DrawScene(Camera camera, in ScenePicture picture, in DrawOptions options, bool hasShadows, bool isSwitchingShadows)
    {
        Graphics.SetTarget(picture.Texture ?? camera.TargetTexture, new(camera.PixelRect.Min - picture.Area.Min, camera.PixelRect.Size));
        Graphics.Device.Clear(
            camera.Clear is CameraClear.Sky or CameraClear.Color ? camera.BackgroundColor : null,
            depth: camera.Clear != CameraClear.Nothing);
        Graphics.Device.SetFrame(_frame);
        _list.Draw(options with
        {
            CameraPosition = camera.Transform.Position,
            PreparesShaders = camera == Camera.Main,
            IsWithoutShadows = Quality.PixelLightCount == 0,
            CompilesShadows = isSwitchingShadows,
            Features = FeaturesNow(hasShadows),
        });
    }

    private void DrawDepthTexture(Camera camera, bool mayWait)
    {
        RenderTexture depth = camera.TakeDepthTexture();
        Graphics.SetTarget(depth, Graphics.WholeOf(depth));
        Graphics.Device.Clear(color: null, depth: true);
        Graphics.Device.SetFrame(_frame);
        _list.Draw(new() { LastQueue = RenderQueue.FirstTransparent - 1, DepthOnly = true, MayWait = mayWait });
        HandOver(depth);
        camera.RunCommandBuffers(CameraEvent.AfterDepthTexture, depth);
    }

    private void HandOver(RenderTexture depth)
    {
        _depthTexture = depth;
        if (Shader.Globals.GetTexture(DepthTextureId) != depth)
            Shader.Globals.SetTexture(DepthTextureId, depth);
    }
}
