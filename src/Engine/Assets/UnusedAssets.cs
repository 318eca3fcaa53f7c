using System.Diagnostics;

namespace Engine.Assets;

/// <summary>Frees assets that nothing refers to any more: no scene object, other asset, script or field.</summary>
public static class UnusedAssets
{
    /// <summary>The garbage collector doesn't promise to report the end of a collection.</summary>
    private static readonly TimeSpan LongestSearch = TimeSpan.FromSeconds(3);

    /// <summary>Starts a search beside the running game. What the assets own on the main thread is freed in the frame after its end.</summary>
    public static IOperation Unload() => new Search();

    private sealed class Search : IOperation
    {
        private readonly Task _task = Task.Run(Run);

        public bool IsDone => _task.IsCompleted;

        private static void Run()
        {
            long start = Stopwatch.GetTimestamp(), last;
            int begun;
            do
            {
                last = GC.GetGCMemoryInfo(GCKind.Background).Index;
                begun = GC.CollectionCount(GC.MaxGeneration);
                GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false); // a blocking one would stop the game for many frames
            }
            while (GC.CollectionCount(GC.MaxGeneration) == begun && IsWaiting()); // one that runs already may have passed what is unused since
            while (GC.GetGCMemoryInfo(GCKind.Background).Index == last && IsWaiting())
                continue;
            GC.WaitForPendingFinalizers(); // they hand over textures, meshes and sounds to the main thread

            bool IsWaiting()
            {
                Thread.Sleep(1);
                return Stopwatch.GetElapsedTime(start) < LongestSearch;
            }
        }
    }
}
