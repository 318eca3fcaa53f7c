namespace Client.Worlds.Streaming;

/// <summary>How the scene's quadtree is cut and searched. Lengths in world units, times in seconds of game time.</summary>
public static class QuadTreeSettings
{
    private static readonly PerWorld<float> CellSize = new(static () => 32f), Load = new(static () => 150f), Unload = new(static () => 160f);
    private static readonly PerWorld<float> Refresh = new(static () => 2f), Queue = new(static () => 5f);

    /// <summary>A quarter whose sides both reach this size is cut again.</summary>
    public static float MinCellSize { get => CellSize.Value; set => CellSize.Value = value; }

    /// <summary>Half the side of the square around the player's leaf whose leaves are loaded.</summary>
    public static float LoadRadius { get => Load.Value; set => Load.Value = value; }

    /// <summary>Half the side of the square outside which leaves are unloaded.</summary>
    /// <remarks>Larger than <see cref="LoadRadius"/>, so that going to and fro on a border doesn't load and unload in turn.</remarks>
    public static float UnloadRadius { get => Unload.Value; set => Unload.Value = value; }

    /// <summary>Between two looks at the player's leaf.</summary>
    public static float RefreshInterval { get => Refresh.Value; set => Refresh.Value = value; }

    /// <summary>Between two runs of the queues of leaves to load and unload.</summary>
    public static float QueueInterval { get => Queue.Value; set => Queue.Value = value; }
}
