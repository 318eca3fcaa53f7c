using System.Diagnostics;

namespace Engine.Assets;

/// <summary>Frees assets that nothing refers to any more: no scene object, other asset, script or field.</summary>
public static class UnusedAssets
{
    /// <summary>The garbage collector may merge this collection into one that runs already, and then never reports its end.</summary>
    private static readonly TimeSpan LongestSearch = TimeSpan.FromSeconds(3);

    /// <summary>Starts a search beside the running game. What the assets own on the main thread is freed in the frame after its end.</summary>
    public static IOperation Unload() => new Search();

    private sealed class Search : IOperation
    {
        private readonly Task _task = Task.Run(Run);

        public bool IsDone => _task.IsCompleted;

        private static void Run()
        {
            long last = GC.GetGCMemoryInfo(GCKind.Background).Index;
            long start = Stopwatch.GetTimestamp();
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false); // a blocking one would stop the game for many frames
            while (GC.GetGCMemoryInfo(GCKind.Background).Index == last && Stopwatch.GetElapsedTime(start) < LongestSearch)
                Thread.Sleep(1);
            GC.WaitForPendingFinalizers(); // they hand over textures, meshes and sounds to the main thread
        }
    }
}
