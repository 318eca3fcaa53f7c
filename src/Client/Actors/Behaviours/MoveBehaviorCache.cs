namespace Client.Actors.Behaviours;

/// <summary>Finished behaviours of actors, for those kinds that are needed again and again.</summary>
public sealed class MoveBehaviorCache : WorldSystem<MoveBehaviorCache>
{
    private readonly Dictionary<Type, Stack<ObjectBehavior>> _free = [];

    /// <summary>Takes the behaviour that was given back last, or a new one.</summary>
    public T Take<T>() where T : ObjectBehavior, new()
        => _free.TryGetValue(typeof(T), out Stack<ObjectBehavior>? free) && free.TryPop(out ObjectBehavior? taken) ? (T)taken : new();

    /// <summary>Gives a behaviour back. One that is here already stays here once, or two actors would share it.</summary>
    public void Release(ObjectBehavior behavior)
    {
        behavior.Reset();
        if (behavior.MostKept == 0)
            return;
        Stack<ObjectBehavior> free = _free.GetOrMake(behavior.GetType());
        if (free.Count < behavior.MostKept && !free.Contains(behavior))
            free.Push(behavior);
    }
}
