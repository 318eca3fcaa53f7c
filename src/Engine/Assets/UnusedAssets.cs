namespace Engine.Assets;

/// <summary>Frees assets that nothing refers to any more: no scene object, other asset, script or field.</summary>
public static class UnusedAssets
{
    /// <summary>Starts a search beside the running game. What the assets own on the main thread is freed in the frame after its end.</summary>
    public static IOperation Unload() => new Search();

    private sealed class Search : IOperation
    {
        private readonly Task _task = Task.Run(static () =>
        {
            GC.Collect();
            GC.WaitForPendingFinalizers(); // they hand over textures, meshes and sounds to the main thread
            GC.Collect();
        });

        public bool IsDone => _task.IsCompleted;
    }
}
