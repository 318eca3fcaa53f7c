using Client.Core;

namespace Client.Res.Parking;

/// <summary>Named pools of clones, so that list items and the like needn't be made and destroyed each time.</summary>
public sealed class PoolResourceManager : Component
{
    private readonly Dictionary<string, PrefabPool> _pools = [];

    public static PoolResourceManager Instance => Singleton<PoolResourceManager>.Instance;

    /// <summary>Makes a pool; an existing one of that name stays as it is.</summary>
    public void InitPool(GameObject? template, string poolName, int initialCount, PoolGrowthMode growthMode)
    {
        if (_pools.ContainsKey(poolName))
            return;
        if (!template.Exists())
        {
            Log.Error($"[PoolResourceManager] Invalide prefab name for pooling :{poolName}");
            return;
        }
        _pools.Add(poolName, new(poolName, template, GameObject, initialCount, growthMode));
    }

    public GameObject? GetObjectFromPool(string poolName, bool activate)
    {
        if (_pools.TryGetValue(poolName, out PrefabPool? pool))
            return pool.TakeObject(activate);
        Log.Error($"PoolResourceManager.GetObjectFromPool()  error: not have this pool! poolName ={poolName}");
        return null;
    }

    /// <summary>Gives an object back; one of no pool is left alone.</summary>
    public void ReturnObjectToPool(GameObject returned)
    {
        if (returned.GetComponent<PoolObject>() is { } pooled && _pools.TryGetValue(pooled.poolName, out PrefabPool? pool))
            pool.ReturnObject(pooled);
    }

    /// <summary>Takes an object out of the scene and gives it back.</summary>
    public void ReturnTransformToPool(Transform? returned)
    {
        if (!returned.Exists())
            return;
        returned.GameObject.SetActive(false);
        returned.SetParent(null, keepWorldPlacement: false);
        ReturnObjectToPool(returned.GameObject);
    }
}
