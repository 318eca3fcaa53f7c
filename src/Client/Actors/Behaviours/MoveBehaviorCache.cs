namespace Client.Actors.Behaviours;

/// <summary>Finished behaviours of actors, by kind, for those kinds that are needed again and again.</summary>
public sealed class MoveBehaviorCache
{
    private const int KindCount = (int)ObjectBehaviorKind.Count;

    /// <summary>How many behaviours of each kind are kept.</summary>
    private static readonly int[] MaxCacheNum = [100, 2, 2, 0, 0, 0, 0, 0, 100, 0, 0, 0];

    private readonly List<ObjectBehavior>[] _freeLists = [.. Enumerable.Range(0, KindCount).Select(_ => new List<ObjectBehavior>())];

    private MoveBehaviorCache()
    {
        if (MaxCacheNum.Length != KindCount)
            throw new InvalidOperationException(nameof(MaxCacheNum));
    }

    public static MoveBehaviorCache Instance { get; } = new();

    /// <summary>Takes the behaviour of a kind that was given back last; none when there is none.</summary>
    public ObjectBehavior? Get(ObjectBehaviorKind kind)
    {
        List<ObjectBehavior> free = _freeLists[(int)kind];
        if (free.Count == 0)
            return null;
        ObjectBehavior taken = free[^1];
        free.RemoveAt(free.Count - 1);
        return taken;
    }

    /// <summary>Gives a behaviour back. One that is here already stays here once, or two actors would share it.</summary>
    public void Release(ObjectBehavior behavior)
    {
        behavior.Owner = null;
        behavior.Active = true;
        List<ObjectBehavior> free = _freeLists[(int)behavior.Kind];
        if (free.Count < MaxCacheNum[(int)behavior.Kind] && !free.Contains(behavior))
            free.Add(behavior);
    }
}
