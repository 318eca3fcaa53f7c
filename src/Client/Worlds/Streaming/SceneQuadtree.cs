using Client.Worlds.MapData;

namespace Client.Worlds.Streaming;

/// <summary>Tells scripts which of the running map's objects belong around the viewer. They load and unload them themselves.</summary>
/// <remarks>The lists are reused: each is valid until it is asked for again.</remarks>
[ForScripts]
public static class SceneQuadtree
{
    private static State Running => World.Current.System<State>();

    /// <summary>Sorts the objects of another map into the tree. Those of the last one are the scripts' own business.</summary>
    /// <param name="map">The object that carries the map's <see cref="MapDynLoadSavingData"/>.</param>
    /// <param name="position">Of the viewer; the next <see cref="Update"/> says it too.</param>
    /// <param name="swapInRange">Half the side of the square in which objects are loaded.</param>
    /// <param name="swapOutRange">Half the side of the square outside which they are unloaded.</param>
    /// <returns>False without such data; the last map stays then.</returns>
    public static bool Init(GameObject? map, Vector3 position, float swapInRange, float swapOutRange)
    {
        if (!map.Exists() || map.GetComponent<MapDynLoadSavingData>() is not { } data)
            return false;
        QuadTreeSettings.MinCellSize = 32f;
        QuadTreeSettings.LoadRadius = swapInRange;
        QuadTreeSettings.UnloadRadius = swapOutRange;
        QuadTreeSettings.RefreshInterval = 2f;
        QuadTreeSettings.QueueInterval = 3f;
        Running.Tree = new(Rect.FromMinMax(new(data.minMapPos.X, data.minMapPos.Z), new(data.maxMapPos.X, data.maxMapPos.Z)));
        foreach ((int index, DynamicLoadData entry) in (data.dynamicLoadDatas ?? []).Index())
        {
            if (entry.objType != DynamicObjType.MapAnimItem)
                Running.Tree.AddItem(new() { gridIndex = index + 1, Type = entry.objType, bounds = new(entry.boundCenter, entry.boundSize) });
        }
        return true;
    }

    /// <summary>Follows the viewer; to be called every frame.</summary>
    public static void Update(Vector3 position) => Running.Tree?.Update(position.X, position.Z);

    /// <summary>The places of the map's entries, from 1, whose objects should be there.</summary>
    public static List<int> GetHoldingLeavesObjs() => Collect(Running.HeldEntries, Running.Tree?.GetHoldingLeaves(), leftOut: DynamicObjType.Uncounted);

    /// <summary>The places of the map's entries, from 1, whose objects are to be loaded.</summary>
    public static List<int> GetSwapInQueueObjs() => Collect(Running.EntriesToLoad, Running.Tree?.GetSwapInQueue(), leftOut: null);

    /// <summary>What is to be unloaded. Each is told once, and leaves that are held by now are no longer said to be loaded.</summary>
    public static List<SceneQtreeeUserData> GetSwapOutQueueObjs()
    {
        Running.ItemsToUnload.Clear();
        foreach (QuadTreeNode leaf in Running.Tree?.GetSwapOutQueue() ?? [])
            Running.ItemsToUnload.AddRange(leaf.GetOwnedItems());
        Running.Tree?.PruneQueues();
        return Running.ItemsToUnload;
    }

    private static List<int> Collect(List<int> entries, HashSet<QuadTreeNode>? leaves, DynamicObjType? leftOut)
    {
        entries.Clear();
        foreach (QuadTreeNode leaf in leaves ?? [])
        {
            foreach (SceneQtreeeUserData item in leaf.GetOwnedItems())
            {
                if (item.Type != leftOut)
                    entries.Add(item.gridIndex);
            }
        }
        return entries;
    }

    private sealed class State : WorldSystem
    {
        public readonly List<int> HeldEntries = [], EntriesToLoad = [];
        public readonly List<SceneQtreeeUserData> ItemsToUnload = [];
        public QuadTree? Tree;
    }
}
