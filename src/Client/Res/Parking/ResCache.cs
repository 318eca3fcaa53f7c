namespace Client.Res.Parking;

/// <summary>Keeps scene objects that scripts have finished with, so that the next use of the same kind needs no loading.</summary>
/// <remarks>Parked objects hide below an inactive one and belong to the cache until they are found again.</remarks>
public sealed class ResCache : WorldSystem<ResCache>
{
    private readonly Dictionary<string, List<ResCacheItem>> _itemsByKey = [];
    private Transform? _root;
    private int _count;

    /// <summary>Each further object first costs the oldest one.</summary>
    public int maxCount = 100;

    /// <summary>Seconds after which an update destroys a parked object; 0 or less: never.</summary>
    public float maxTime = -1f;

    /// <summary>Makes the object below which the others hide.</summary>
    public void Init()
    {
        GameObject root = new("ResCacheRoot") { SurvivesSceneLoads = true };
        root.SetActive(false);
        _root = root.Transform;
    }

    public void AddResCache(string key, EngineObject obj, EngineObject? userData)
    {
        if (_count >= maxCount)
            ReleaseOldest();
        if (obj is GameObject parked && parked.Exists())
            parked.Transform.SetParent(_root);
        _itemsByKey.GetOrMake(key).Add(new(obj, userData, Clock.Time));
        _count++;
    }

    /// <summary>Takes out the object that has been parked longest under a key. It may have been destroyed meanwhile.</summary>
    public bool FindResCache(string key, out ResCacheItem item)
    {
        item = default;
        if (!_itemsByKey.TryGetValue(key, out List<ResCacheItem>? items))
            return false;
        item = items[0];
        Remove(key, items, 0);
        return true;
    }

    /// <summary>Destroys what has been parked for too long.</summary>
    /// <param name="limit">The most objects to destroy; 0 or less: no limit.</param>
    /// <returns>How many were destroyed.</returns>
    public int UpdateResCache(int limit)
    {
        if (maxTime <= 0f)
            return 0;
        int destroyed = 0;
        foreach ((string key, List<ResCacheItem> items) in _itemsByKey)
        {
            for (int i = 0; i < items.Count;)
            {
                if (Clock.Time <= items[i].time + maxTime)
                {
                    i++;
                    continue;
                }
                bool wasAlive = Destroy(items[i]);
                Remove(key, items, i);
                if (wasAlive && ++destroyed == limit)
                    return destroyed;
            }
        }
        return destroyed;
    }

    public void RemoveAll()
    {
        foreach (List<ResCacheItem> items in _itemsByKey.Values)
        {
            foreach (ResCacheItem item in items)
                Destroy(item);
        }
        _itemsByKey.Clear();
        _count = 0;
    }

    public int GetCount() => _count;

    private static bool Destroy(ResCacheItem item)
    {
        if (item.obj is not GameObject parked || !parked.Exists())
            return false;
        parked.Destroy();
        return true;
    }

    /// <summary>Destroys the oldest object; of several from one frame, the one that was parked last.</summary>
    private void ReleaseOldest()
    {
        (string Key, List<ResCacheItem> Items, int Index)? oldest = null;
        float time = Clock.Time;
        foreach ((string key, List<ResCacheItem> items) in _itemsByKey)
        {
            for (int i = 0; i < items.Count; i++)
            {
                if (items[i].time > time)
                    continue;
                time = items[i].time;
                oldest = (key, items, i);
            }
        }
        if (oldest is not { } found)
        {
            Log.Info("releaseNode is null");
            return;
        }
        Destroy(found.Items[found.Index]);
        Remove(found.Key, found.Items, found.Index);
    }

    private void Remove(string key, List<ResCacheItem> items, int index)
    {
        items.RemoveAt(index);
        _count--;
        if (items.Count == 0)
            _itemsByKey.Remove(key);
    }
}
