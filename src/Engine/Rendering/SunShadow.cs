namespace Engine.Rendering;

/// <summary>The picture of the scene as the sun sees it, by which surfaces know whether they lie in its light.</summary>
/// <remarks>Drawn once a frame around the main camera; all cameras use it.</remarks>
internal sealed class SunShadow
{
    private static readonly int TextureId = Shader.PropertyToId("_ShadowMap");

    private readonly List<Renderer> _casters = [];
    private readonly DrawList _list = new();
    private RenderTexture? _texture;
    private int _drawnFrame = -1;

    /// <summary>Whether it is from this frame.</summary>
    public bool IsDrawn => _drawnFrame == Clock.FrameCount;

    /// <summary>From the world into the texture.</summary>
    public Matrix4x4 WorldToTexture { get; private set; }

    public void Draw(RenderSystem system, Camera camera)
    {
        if (IsDrawn || Quality.PixelLightCount == 0 || Light.Sun is not { CastsShadows: true } sun)
            return;
        if (!_texture.Exists() || _texture.Width != Quality.ShadowMapSize)
        {
            _texture?.DestroyNow();
            _texture = new(Quality.ShadowMapSize, Quality.ShadowMapSize, 24, RenderTextureFormat.Depth) { Name = "shadow map" };
            Shader.Globals.SetTexture(TextureId, _texture);
        }
        Matrix4x4 projection = LookFrom(sun, camera);
        WorldToTexture = projection * Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(0.5f, 0.5f, 0.5f);
        FindCasters(system, camera, sun, projection);
        _list.Begin(camera);
        CameraPass.CollectItems(_casters, _list);
        Graphics.SetTarget(_texture, Graphics.WholeOf(_texture));
        Graphics.Device.Clear(color: null, depth: true);
        Graphics.Device.SetFrame(new() { ViewProjection = projection });
        _list.Draw(new() { LastQueue = RenderQueue.FirstTransparent - 1, DepthOnly = true });
        _drawnFrame = Clock.FrameCount;
    }

    public void Release()
    {
        _texture?.DestroyNow();
        _casters.Clear();
    }

    /// <summary>Covers a ball ahead of the camera, and moves in whole pixels so that edges don't crawl.</summary>
    private static Matrix4x4 LookFrom(Light sun, Camera camera)
    {
        float radius = Quality.ShadowDistance / 2f, pixel = radius * 2f / Quality.ShadowMapSize;
        Vector3 center = camera.Transform.Position + camera.Transform.Forward * (radius * 0.9f);
        Matrix4x4 turn = Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(sun.Transform.Rotation)) * Matrix4x4.CreateScale(1f, 1f, -1f);
        Vector3 seen = Vector3.Transform(center, turn);
        seen = new(MathF.Round(seen.X / pixel) * pixel, MathF.Round(seen.Y / pixel) * pixel, seen.Z);
        // Things far up towards the sun still throw their shadows into the ball.
        return turn * Matrix4x4.CreateTranslation(-seen) * Projections.Orthographic(radius, 1f, -radius * 4f, radius);
    }

    private void FindCasters(RenderSystem system, Camera camera, Light sun, in Matrix4x4 projection)
    {
        _casters.Clear();
        Frustum frustum = new(projection);
        foreach (Renderer renderer in system.Renderers)
        {
            if (renderer.IsActiveAndEnabled && !renderer.IsHiddenByLod && renderer.ShadowCasting != ShadowCasting.Off
                && (camera.CullingMask & sun.CullingMask & 1 << renderer.GameObject.Layer) != 0 && frustum.Intersects(renderer.Bounds))
                _casters.Add(renderer);
        }
    }
}
