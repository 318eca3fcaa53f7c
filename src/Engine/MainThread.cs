using System.Collections.Concurrent;
using System.Diagnostics;

namespace Engine;

/// <summary>The thread that owns the scene, the scripts, the graphics device and the sound device.</summary>
public static class MainThread
{
    private static readonly ConcurrentQueue<Action> Posted = new();
    private static Thread _thread = Thread.CurrentThread;

    public static bool IsCurrent => Thread.CurrentThread == _thread;

    /// <summary>Makes the calling thread the main thread.</summary>
    public static void Claim() => _thread = Thread.CurrentThread;

    [Conditional("DEBUG")]
    public static void Assert() => Debug.Assert(IsCurrent, "only the main thread may do this");

    /// <summary>Runs an action on the main thread at the start of its next frame. What it posts itself follows at once.</summary>
    public static void Post(Action action) => Posted.Enqueue(action);

    internal static void RunPosted()
    {
        while (Posted.TryDequeue(out Action? action))
        {
            Guard.Run(action);
        }
    }
}
