namespace Client.Res.Parking;

/// <summary>A stack of hidden clones of one template.</summary>
public sealed class PrefabPool
{
    /// <summary>More copies of one template are never made for a number that a script names: they would take minutes and all memory.</summary>
    internal const int MostCopies = 5000;

    private readonly Stack<PoolObject> _freeObjects = [];
    private readonly GameObject _poolRoot;
    private readonly GameObject _reserve; // for the day when others have destroyed all free objects
    private readonly PoolGrowthMode _growthMode;
    private readonly string _poolName;
    private int _usedCount;

    /// <remarks>The pool starts with one object more than asked for, and with two at least.</remarks>
    public PrefabPool(string name, GameObject template, GameObject parent, int initialCount, PoolGrowthMode growthMode)
    {
        _poolName = name;
        _growthMode = growthMode;
        _poolRoot = new($"{name}Pool");
        _poolRoot.Transform.SetParent(parent.Transform, keepWorldPlacement: false);
        GameObject asleep = new("asleep"); // what is cloned below it doesn't come to life
        asleep.SetActive(false);
        asleep.Transform.SetParent(_poolRoot.Transform, keepWorldPlacement: false);
        _reserve = template.Clone(asleep.Transform);
        Add(template);
        Grow(Math.Clamp(initialCount, 1, MostCopies));
    }

    public GameObject TakeObject(bool activate)
    {
        while (_freeObjects.TryPeek(out PoolObject? next) && !next.Exists())
            _freeObjects.Pop(); // others have destroyed it
        if (_freeObjects.Count < 2)
            Grow(_growthMode == PoolGrowthMode.GrowDouble ? Math.Max(_freeObjects.Count + Math.Max(_usedCount, 0), 1) : 1);
        PoolObject taken = _freeObjects.Pop();
        _usedCount++;
        taken.isPooled = false;
        if (activate)
            taken.GameObject.SetActive(true);
        return taken.GameObject;
    }

    public void ReturnObject(PoolObject returned)
    {
        if (returned.poolName != _poolName)
        {
            Log.Error($"Trying to add object to incorrect pool {returned.poolName} {_poolName}");
            return;
        }
        if (returned.Pool != this)
        {
            returned.GameObject.Destroy(); // a copied panel brought it along: no script fills it
            return;
        }
        _usedCount--;
        if (!returned.isPooled)
            Park(returned);
    }

    /// <summary>A taken object has gone with whatever it stood in, such as a panel; else the pool would grow each time that opens.</summary>
    internal void Forget() => _usedCount--;

    private void Grow(int count)
    {
        for (int i = 0; i < count; i++)
            Add(_freeObjects.TryPeek(out PoolObject? parked) ? parked.GameObject : _reserve);
    }

    private void Add(GameObject source)
    {
        GameObject clone = source.Clone();
        PoolObject added = clone.GetComponent<PoolObject>() ?? clone.AddComponent<PoolObject>();
        (added.poolName, added.Pool) = (_poolName, this);
        Park(added);
        added.CreateluaObj();
    }

    private void Park(PoolObject pooled)
    {
        pooled.GameObject.SetActive(false);
        pooled.GameObject.Name = _poolName;
        _freeObjects.Push(pooled);
        pooled.isPooled = true;
        pooled.GameObject.Transform.SetParent(_poolRoot.Transform, keepWorldPlacement: false);
    }
}
