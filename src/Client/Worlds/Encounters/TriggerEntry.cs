namespace Client.Worlds.Encounters;

/// <summary>A thing that is turning transparent or back.</summary>
/// <param name="SavedRenderQueue">Its place in the drawing order before.</param>
internal sealed record TriggerEntry(int SavedRenderQueue)
{
    /// <summary>1: as transparent as it gets.</summary>
    public float Progress { get; set; }

    /// <summary>When it left the volume; none while it is in it.</summary>
    public float? LeftAt { get; set; }
}
