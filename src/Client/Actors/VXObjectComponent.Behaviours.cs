using Client.Actors.Behaviours;

namespace Client.Actors;

/// <remarks>Whatever hears of an end may add, remove and clear behaviours in turn.</remarks>
public sealed partial class VXObjectComponent
{
    private readonly List<ObjectBehavior> _behaviors = [];

    /// <summary>Serves again and again: it ends whenever the actor is where the news puts it.</summary>
    private ShadowMoveBehavior? _shadowMove;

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

    /// <inheritdoc cref="ChargeBehavior.Init"/>
    public void AddChargeBehavior(Vector3 target, float seconds, float timeScale, float exponent, ObjectComponentCallback? callback)
    {
        ChargeBehavior charge = Own(new ChargeBehavior());
        charge.Init(target, seconds, timeScale, exponent, callback);
        AddBehavior(charge);
    }

    /// <returns>Whether there was a charge to aim anew.</returns>
    public bool ChangeChargeTargetPos(Vector3 target)
    {
        var charge = GetBehavior(ObjectBehaviorKind.Charge) as ChargeBehavior;
        charge?.SetTargetPos(target);
        return charge is not null;
    }

    /// <summary>Lets a charge go faster or slower.</summary>
    public void ChangeSkillMoveSpeed(float timeScale)
    {
        if (GetBehavior(ObjectBehaviorKind.Charge) is ChargeBehavior charge)
            charge.TimeScale = timeScale;
    }

    /// <inheritdoc cref="FlyMoveBehavior.Init"/>
    public void AddFlyMoveBehavior(Vector3 target, float speed, ObjectComponentCallback? callback)
    {
        FlyMoveBehavior fly = Own(FlyMoveBehavior.Create());
        fly.Init(target, speed, callback);
        AddBehavior(fly);
    }

    /// <inheritdoc cref="HPMoveBehavior.Init"/>
    public void AddHPMoveBehavior(Vector3 target, float speed, ObjectComponentCallback? callback)
    {
        HPMoveBehavior move = Own(HPMoveBehavior.Create());
        move.Init(target, speed, callback);
        AddBehavior(move);
    }

    /// <inheritdoc cref="HPArcMoveBehavior.Init"/>
    public void AddHPArcMoveBehavior(Vector3 target, Vector3 centre, float speed, ObjectComponentCallback? callback)
    {
        HPArcMoveBehavior move = Own(new HPArcMoveBehavior());
        move.Init(target, centre, speed, callback);
        AddBehavior(move);
    }

    public void ChangeHPArcMoveSpeed(float speed) => (GetBehavior(ObjectBehaviorKind.HPArcMove) as HPArcMoveBehavior)?.ChangeSpeed(speed);

    /// <inheritdoc cref="HPAutoMoveBehavior.Init"/>
    public void AddHPAutoMoveBehavior(Vector3 target, float speed, ObjectComponentCallback? callback)
    {
        HPAutoMoveBehavior move = Own(new HPAutoMoveBehavior());
        move.Init(target, speed, callback);
        AddBehavior(move);
    }

    /// <inheritdoc cref="HPSteeredMoveBehavior.Init"/>
    public void AddHPJoystickMoveBehavior(float speed, bool usePacket, bool turnToMove, ObjectComponentCallback? callback)
    {
        HPJoystickMoveBehavior move = Own(new HPJoystickMoveBehavior());
        move.Init(speed, usePacket, turnToMove, callback);
        AddBehavior(move);
    }

    /// <inheritdoc cref="HPSteeredMoveBehavior.Init"/>
    public void AddHPSkillAutoMoveBehavior(float speed, bool usePacket, bool turnToMove, ObjectComponentCallback? callback)
    {
        HPSkillAutoMoveBehavior move = Own(new HPSkillAutoMoveBehavior());
        move.Init(speed, usePacket, turnToMove, callback);
        AddBehavior(move);
    }

    /// <inheritdoc cref="ShadowMoveBehavior.Init"/>
    public void AddShadowMoveBehavior(Vector3 target, int direction, float speed, double timeStamp, int state, ObjectComponentCallback? callback)
    {
        if (GetBehavior(ObjectBehaviorKind.ShadowMove) is ShadowMoveBehavior running)
        {
            running.Init(target, direction, speed, timeStamp, state, callback);
            return;
        }
        _shadowMove ??= new();
        _shadowMove.Owner = this;
        _shadowMove.Begin();
        _shadowMove.Init(target, direction, speed, timeStamp, state, callback);
        AddBehavior(_shadowMove);
    }

    /// <summary>Throws the actor, or throws it higher. Without a height nothing happens to one that flies.</summary>
    /// <inheritdoc cref="HitFlyBehavior.Init"/>
    public void SetHitFly(
        Vector3 landing, float riseTime, float fallTime, float riseFactor, float fallFactor, float slideTime, float height, ObjectComponentCallback? callback)
    {
        if (height <= 0f && InFly)
        {
            callback?.Invoke(ObjectBehaviorEndReason.Cleared);
            return;
        }
        var running = GetBehavior(ObjectBehaviorKind.HitFly) as HitFlyBehavior;
        HitFlyBehavior flight = running ?? Own(new HitFlyBehavior());
        flight.Init(landing, riseTime, fallTime, riseFactor, fallFactor, slideTime, height, callback);
        if (running is null)
            AddBehavior(flight);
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
        int index = 0;
        while (index < _behaviors.Count && _behaviors[index].Kind != behavior.Kind)
            index++;
        if (index == _behaviors.Count)
        {
            _behaviors.Add(behavior);
            return;
        }
        ObjectBehavior old = _behaviors[index];
        if (old == behavior) // has ended just now and begins anew
            return;
        _behaviors[index] = behavior; // first: the old one's callback may look for it or replace it
        if (old.Active)
            End(old, ObjectBehaviorEndReason.Stopped, isReplaced: true);
        MoveBehaviorCache.Instance.Release(old);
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
        for (int i = 0; i < _behaviors.Count && this.Exists(); i++) // also those that are added meanwhile; whoever is gone arrives nowhere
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
