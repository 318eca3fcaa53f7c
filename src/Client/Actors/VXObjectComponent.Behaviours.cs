using Client.Actors.Behaviours;

namespace Client.Actors;

/// <remarks>Whatever hears of an end may begin, remove and clear behaviours in turn.</remarks>
public sealed partial class VXObjectComponent
{
    private readonly List<ObjectBehavior> _behaviors = [];

    /// <summary>Puts a behaviour in place of the one of its kind, and tells who waits for the end of that one.</summary>
    /// <remarks>
    /// The caller starts it afterwards: the end of the old one may have moved the actor. One that
    /// <see cref="ObjectBehavior.TakesNews"/> stays and is started anew; who waited for its end hears nothing.
    /// </remarks>
    /// <param name="callback">Called at the end.</param>
    /// <returns>None when another one has taken its place meanwhile.</returns>
    public T? Begin<T>(ObjectComponentCallback? callback) where T : ObjectBehavior, new()
    {
        if (GetBehavior<T>() is { TakesNews: true } running)
        {
            running.Expect(callback);
            return running;
        }
        T behavior = MoveBehaviorCache.Instance.Take<T>();
        behavior.Owner = this;
        behavior.Expect(callback);
        int index = 0;
        while (index < _behaviors.Count && _behaviors[index].Kind != behavior.Kind) // a lambda would be garbage at each start
            index++;
        if (index == _behaviors.Count)
        {
            _behaviors.Add(behavior);
            return behavior;
        }
        ObjectBehavior old = _behaviors[index];
        _behaviors[index] = behavior; // first: whoever hears of the old one's end may look for it or replace it
        if (IsActiveAndEnabled)
            _behaviors.Add(old); // behind it, until the frame takes away all that have ended, so that they serve again
        if (old.Active)
            End(old, ObjectBehaviorEndReason.Stopped, isReplaced: true);
        return behavior.Active ? behavior : null;
    }

    /// <summary>The running behaviour of a type; none when there is none.</summary>
    public T? GetBehavior<T>() where T : ObjectBehavior
    {
        foreach (ObjectBehavior behavior in _behaviors)
        {
            if (behavior is T { Active: true } found)
                return found;
        }
        return null;
    }

    public void RemoveBehavior(ObjectBehaviorKind kind)
    {
        if (_behaviors.Find(behavior => behavior.Active && behavior.Kind == kind) is { } running)
            End(running, ObjectBehaviorEndReason.Stopped);
    }

    /// <summary>Ends all behaviours; the scripts' callbacks are dropped.</summary>
    public void ClearAllBehavior()
    {
        ObjectBehavior[] behaviors = [.. _behaviors];
        _behaviors.Clear();
        foreach (ObjectBehavior behavior in behaviors)
        {
            if (behavior.Active)
                End(behavior, ObjectBehaviorEndReason.Cleared);
        }
    }

    private static void End(ObjectBehavior behavior, ObjectBehaviorEndReason reason, bool isReplaced = false)
    {
        behavior.Active = false;
        behavior.Finish(isReplaced);
        behavior.Report(reason);
    }

    /// <remarks>
    /// Only those that are taken away here serve again: nobody hears of an end at that moment, who could be given a
    /// behaviour that somebody else has just begun.
    /// </remarks>
    private void RunBehaviors(float seconds)
    {
        if (_behaviors.Count == 0)
            return;
        for (int i = 0; i < _behaviors.Count && this.Exists(); i++) // also those that are added meanwhile; whoever is gone arrives nowhere
        {
            ObjectBehavior behavior = _behaviors[i];
            if (behavior.Active && behavior is not HitFlyBehavior && behavior.Tick(seconds) && i < _behaviors.Count && _behaviors[i] == behavior)
                End(behavior, behavior.EndReason);
        }
        GetBehavior<HitFlyBehavior>()?.Tick(seconds); // last, as the others put the actor on the ground; it never ends by itself
        for (int i = _behaviors.Count - 1; i >= 0; i--)
        {
            ObjectBehavior behavior = _behaviors[i];
            if (behavior.Active)
                continue;
            _behaviors.RemoveAt(i);
            MoveBehaviorCache.Instance.Release(behavior);
        }
    }
}
