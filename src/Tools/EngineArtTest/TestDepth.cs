using Engine.Rendering.Textures;
using Engine.Rendering.Views;

namespace Tools.EngineArtTest;

/// <summary>Hands what its camera knows of distances to all shaders, as "_DepthBuffer". The camera must have a depth texture.</summary>
public sealed class TestDepth : ScriptComponent
{
    private CommandBuffer? _buffer;
    private RenderTexture? _rt;
    private Camera? _camera;

    public override void OnCreate() => _camera = GetComponent<Camera>();

    public override void OnEnable()
    {
        if (!_camera.Exists())
            return;
        _rt = RenderTexture.GetTemporary(_camera.PixelWidth, _camera.PixelHeight);
        _buffer = new() { Name = "cmdBuffer" };
        _buffer.CopyActiveTarget(_rt);
        _buffer.SetGlobalTexture("_DepthBuffer", _rt);
        _camera.AddCommandBuffer(CameraEvent.AfterDepthTexture, _buffer);
    }

    public override void OnDisable()
    {
        if (_buffer is not null && _camera.Exists())
            _camera.RemoveCommandBuffer(CameraEvent.AfterDepthTexture, _buffer);
        _buffer = null;
        RenderTexture.ReleaseTemporary(_rt);
        _rt = null;
    }
}
