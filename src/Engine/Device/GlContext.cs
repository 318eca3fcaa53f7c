using SDL;

namespace Engine.Device;

/// <summary>An OpenGL context of its own for another thread, with a window that nobody sees.</summary>
/// <remarks>Made and disposed of on the main thread.</remarks>
public sealed unsafe class GlContext : IDisposable
{
    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;

    internal GlContext()
    {
        _window = SDL3.SDL_CreateWindow("", 4, 4, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        _context = _window is null ? null : SDL3.SDL_GL_CreateContext(_window);
    }

    /// <summary>Gives it to the calling thread; false when the driver doesn't allow that.</summary>
    public bool Take() => _context is not null && SDL3.SDL_GL_MakeCurrent(_window, _context);

    /// <summary>Takes it from the calling thread, so that it can be disposed of.</summary>
    public void Leave() => Sdl.Try(SDL3.SDL_GL_MakeCurrent(null, null));

    public void Dispose()
    {
        SDL3.SDL_GL_DestroyContext(_context);
        SDL3.SDL_DestroyWindow(_window);
    }
}
