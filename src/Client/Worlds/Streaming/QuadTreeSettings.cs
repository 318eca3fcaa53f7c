namespace Client.Worlds.Streaming;

/// <summary>How the scene's quadtree is cut and searched. Lengths in world units, times in seconds of game time.</summary>
public static class QuadTreeSettings
{
    /// <summary>A quarter whose sides both reach this size is cut again.</summary>
    public static float MinCellSize = 32f;

    /// <summary>Half the side of the square around the player's leaf whose leaves are loaded.</summary>
    public static float LoadRadius = 150f;

    /// <summary>Half the side of the square outside which leaves are unloaded.</summary>
    /// <remarks>Larger than <see cref="LoadRadius"/>, so that going to and fro on a border doesn't load and unload in turn.</remarks>
    public static float UnloadRadius = 160f;

    /// <summary>Between two looks at the player's leaf.</summary>
    public static float RefreshInterval = 2f;

    /// <summary>Between two runs of the queues of leaves to load and unload.</summary>
    public static float QueueInterval = 5f;
}
