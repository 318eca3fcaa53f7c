using Client.Actors.Behaviours;

namespace Client.Actors;

/// <remarks>Whatever hears of an end may add, remove and clear behaviours in turn.</remarks>
public sealed partial class VXObjectComponent
{
    private readonly List<ObjectBehavior> _behaviors = [];

    /// <inheritdoc cref="MoveBehavior.Init"/>
    public void AddMoveBehavior(Vector3 target, Vector3 start, int direction, float speed, double timeStamp, ObjectComponentCallback? callback)
    {
        MoveBehavior move = Own(MoveBehavior.Create());
        move.Init(target, start, direction, speed, timeStamp, callback);
        AddBehavior(move);
    }

    /// <inheritdoc cref="TurnBehavior.Init"/>
    public void AddTurnBehavior(Vector3 direction, float speed, ObjectComponentCallback? callback)
    {
        TurnBehavior turn = Own(TurnBehavior.Create());
        turn.Init(direction, speed, callback);
        AddBehavior(turn);
    }

    /// <inheritdoc cref="TurnBehavior.InitTimed"/>
    public void AddTurnBehavior2(Vector3 direction, float seconds, ObjectComponentCallback? callback)
    {
        TurnBehavior turn = Own(TurnBehavior.Create());
        turn.InitTimed(direction, seconds, callback);
        AddBehavior(turn);
    }

    /// <summary>The running behaviour of a kind; none when there is none.</summary>
    public ObjectBehavior? GetBehavior(ObjectBehaviorKind kind)
    {
        foreach (ObjectBehavior behavior in _behaviors)
        {
            if (behavior.Active && behavior.Kind == kind)
                return behavior;
        }
        return null;
    }

    /// <summary>Runs a behaviour that has been started, in place of the one of its kind.</summary>
    public void AddBehavior(ObjectBehavior behavior)
    {
        behavior.Owner = this;
        int index = _behaviors.FindIndex(other => other.Kind == behavior.Kind);
        if (index < 0)
        {
            _behaviors.Add(behavior);
            return;
        }
        ObjectBehavior old = _behaviors[index];
        _behaviors[index] = behavior; // first: the old one's callback may look for it or replace it
        if (old.Active)
            End(old, ObjectBehaviorEndReason.Stopped, isReplaced: true);
    }

    public void RemoveBehavior(ObjectBehaviorKind kind)
    {
        if (GetBehavior(kind) is { } behavior)
            End(behavior, ObjectBehaviorEndReason.Stopped);
    }

    /// <summary>Ends all behaviours; the scripts' callbacks are dropped.</summary>
    public void ClearAllBehavior()
    {
        ObjectBehavior[] behaviors = [.. _behaviors];
        _behaviors.Clear();
        foreach (ObjectBehavior behavior in behaviors)
        {
            if (!behavior.Active)
                continue;
            End(behavior, ObjectBehaviorEndReason.Cleared);
            MoveBehaviorCache.Instance.Release(behavior);
        }
    }

    private static void End(ObjectBehavior behavior, ObjectBehaviorEndReason reason, bool isReplaced = false)
    {
        behavior.Active = false;
        behavior.Finish(isReplaced);
        behavior.Report(reason);
    }

    /// <summary>A behaviour has its actor before it starts.</summary>
    private T Own<T>(T behavior) where T : ObjectBehavior
    {
        behavior.Owner = this;
        return behavior;
    }

    private void RunBehaviors(float seconds)
    {
        if (_behaviors.Count == 0)
            return;
        for (int i = 0; i < _behaviors.Count; i++) // also those that are added meanwhile
        {
            ObjectBehavior behavior = _behaviors[i];
            if (behavior.Active && behavior.Tick(seconds) && i < _behaviors.Count && _behaviors[i] == behavior)
                End(behavior, behavior.EndReason);
        }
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
