using Client.Worlds.Ground;

namespace Client.Actors.Behaviours;

/// <summary>Tells how a behaviour has ended; at most once. With <see cref="ObjectBehaviorEndReason.Cleared"/> the scripts hear nothing.</summary>
public delegate void ObjectComponentCallback(ObjectBehaviorEndReason reason);

/// <summary>A timed motion of an actor. Finished ones wait in <see cref="MoveBehaviorCache"/> for their next use.</summary>
/// <remarks>Its start stores all that the motion reads, since the behaviour may have served another actor before.</remarks>
public abstract class ObjectBehavior(ObjectBehaviorKind kind)
{
    private ObjectComponentCallback? _callback;

    public ObjectBehaviorKind Kind => kind;

    /// <summary>Whether a running one is started anew in place of being replaced.</summary>
    public virtual bool TakesNews => false;

    /// <summary>How many finished ones are kept for their next use.</summary>
    public virtual int MostKept => 0;

    /// <summary>The actor's component that runs it; none while it waits for its next use.</summary>
    public VXObjectComponent? Owner { get; set => (field, Body) = (value, value?.Transform); }

    /// <summary>Off: it has ended and will be taken away.</summary>
    public bool Active { get; set; } = true;

    /// <summary>Why it ends when <see cref="Tick"/> says that it has.</summary>
    public ObjectBehaviorEndReason EndReason { get; protected set; } = ObjectBehaviorEndReason.Finished;

    /// <summary>What it moves; the owner's transform unless somebody else uses it.</summary>
    protected Transform? Body { get; set; }

    /// <summary>Goes on for some seconds.</summary>
    /// <returns>Whether it has ended.</returns>
    public bool Tick(float seconds) => !Body.Exists() || GoOn(Body, seconds);

    /// <summary>Runs at its end, before its callback.</summary>
    /// <param name="isReplaced">Whether a new one of its kind goes on in its place.</param>
    public virtual void Finish(bool isReplaced) { }

    /// <summary>Calls the callback for good.</summary>
    public void Report(ObjectBehaviorEndReason reason)
    {
        ObjectComponentCallback? callback = _callback;
        _callback = null;
        callback?.Invoke(reason);
    }

    /// <summary>Takes the callback of a start; one from an earlier start is dropped without a call.</summary>
    public void Expect(ObjectComponentCallback? callback)
    {
        Report(ObjectBehaviorEndReason.Cleared);
        _callback = callback;
    }

    /// <summary>Makes it ready for its next use.</summary>
    public void Reset() => (Owner, Active, EndReason) = (null, true, ObjectBehaviorEndReason.Finished);

    /// <inheritdoc cref="Tick"/>
    protected abstract bool GoOn(Transform body, float seconds);

    /// <summary>A place on the ground; at its own height where there is none.</summary>
    protected static Vector3 OnGround(Vector3 position)
        => GroundProbe.FindGround(position, out float height) ? position with { Y = height } : position;
}
