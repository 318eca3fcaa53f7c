namespace Client.Actors.Behaviours;

/// <summary>A timed motion of an actor. Finished ones wait in <see cref="Client.Actors.Behaviours.MoveBehaviorCache"/> for their next use.</summary>
public abstract class ObjectBehavior(ObjectBehaviorKind kind)
{
    public ObjectBehaviorKind Kind => kind;

    /// <summary>The actor's component that runs it; none while it waits for its next use.</summary>
    public virtual ScriptComponent? Owner { get; set; }

    /// <summary>Off: it has ended and will be taken away.</summary>
    public bool Active { get; set; } = true;
}
