namespace Client.Worlds.Streaming;

/// <summary>How the scene's quadtree is cut and searched. Lengths in world units, times in seconds of game time.</summary>
public sealed class QuadTreeSettings : WorldSystem
{
    private float _minCellSize = 32f;
    private float _loadRadius = 150f;
    private float _unloadRadius = 160f;
    private float _refreshInterval = 2f;
    private float _queueInterval = 5f;

    /// <summary>A quarter whose sides both reach this size is cut again.</summary>
    public static float MinCellSize { get => Running._minCellSize; set => Running._minCellSize = value; }

    /// <summary>Half the side of the square around the player's leaf whose leaves are loaded.</summary>
    public static float LoadRadius { get => Running._loadRadius; set => Running._loadRadius = value; }

    /// <summary>Half the side of the square outside which leaves are unloaded.</summary>
    /// <remarks>Larger than <see cref="LoadRadius"/>, so that going to and fro on a border doesn't load and unload in turn.</remarks>
    public static float UnloadRadius { get => Running._unloadRadius; set => Running._unloadRadius = value; }

    /// <summary>Between two looks at the player's leaf.</summary>
    public static float RefreshInterval { get => Running._refreshInterval; set => Running._refreshInterval = value; }

    /// <summary>Between two runs of the queues of leaves to load and unload.</summary>
    public static float QueueInterval { get => Running._queueInterval; set => Running._queueInterval = value; }

    private static QuadTreeSettings Running => World.Current.System<QuadTreeSettings>();
}
