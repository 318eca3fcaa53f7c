using Engine.Device;
using Engine.Rendering;
using Engine.Rendering.Drawing;
using Engine.Rendering.OpenGL;
using SDL;

namespace Bench;

/// <summary>A window that no screen shows, into which everything is drawn while it is there.</summary>
internal sealed class HiddenWindow : IDisposable
{
    public const int Width = 1280, Height = 720;

    private readonly GameWindow _window;
    private readonly OpenGLDevice _device;

    public HiddenWindow()
    {
        SDL3.SDL_SetHint(SDL3.SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        _window = new("bench", (Width, Height)) { IsVSyncOn = false };
        Graphics.Device = _device = new(GameWindow.GetProcAddress, Width, Height);
    }

    public void Present() => _window.Present();

    public void Dispose()
    {
        Graphics.Device = new NullDevice();
        _device.Dispose();
        _window.Dispose();
    }
}
