using System.Diagnostics;

namespace Engine;

/// <summary>The thread that owns the scene, the scripts, the graphics device and the sound device.</summary>
public static class MainThread
{
    private static Thread _thread = Thread.CurrentThread;

    public static bool IsCurrent => Thread.CurrentThread == _thread;

    /// <summary>Makes the calling thread the main thread.</summary>
    public static void Claim() => _thread = Thread.CurrentThread;

    [Conditional("DEBUG")]
    public static void Assert() => Debug.Assert(IsCurrent, "only the main thread may do this");

    /// <summary>Runs work on the main thread at the start of its next frame. What it posts itself follows at once.</summary>
    /// <param name="work">What to do. It belongs to the world in which the calling thread or task was started, and is dropped once that has ended.</param>
    /// <param name="held">Disposed of when the work is dropped; else the work owns it.</param>
    public static void Post(Action work, IDisposable? held = null)
    {
        if (World.OfThread is { } world)
            world.Posted.Add(work, held);
        else
            held?.Dispose();
    }
}
