using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>Something that the graphics device holds for a texture, mesh or shader.</summary>
/// <remarks>It may be dropped on any thread, also by the garbage collector; the device frees it at its next frame.</remarks>
internal abstract class GlObject(OpenGLDevice device) : IDisposable
{
    private int _isDropped;

    ~GlObject() => Drop();

    public OpenGLDevice Device => device;

    public void Dispose()
    {
        Drop();
        GC.SuppressFinalize(this);
    }

    /// <summary>Frees it; runs once, on the main thread.</summary>
    public abstract void Delete(GL gl);

    /// <summary>Frees it at once, where it belongs to the context of the calling thread.</summary>
    public void DeleteNow(GL gl)
    {
        _isDropped = 1;
        GC.SuppressFinalize(this);
        Delete(gl);
    }

    private void Drop()
    {
        if (Interlocked.Exchange(ref _isDropped, 1) == 0)
            device.DeleteLater(this);
    }
}
