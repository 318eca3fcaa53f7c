/*
 * Turns changes of colliders into enter and exit calls on scripts. NoteChange gathers what has
 * changed; Run compares each of these with what is near it, queues the differences from the pairs
 * known so far, and calls scripts only when all comparisons are done. Remove ends a collider's
 * pairs at once, but leaves their exits in the queue for Run. A pair stands in the lists of both
 * its colliders, and the two must be changed together.
 */
namespace Engine.Collisions;

/// <summary>Notices what enters and leaves trigger volumes, and tells the components on both sides.</summary>
/// <remarks>
/// Scenery that never moves makes no events with other scenery, so that a volume doesn't report the ground it stands in.
/// Everything else counts, also what is moved by code without a rigid body, and what appears in a volume that was there
/// before, unless it is marked static. Only what has changed since the last step is looked at.
/// </remarks>
internal sealed class Triggers(PhysicsSystem system)
{
    private readonly HashSet<Collider> _changed = [];
    /// <summary>
    /// What has been through a Run before; a further change then marks it as able to move.
    /// </summary>
    private readonly HashSet<Collider> _settled = [];
    private readonly HashSet<Collider> _newcomers = [];
    private readonly Dictionary<Collider, List<Collider>> _touching = [];
    private readonly List<Event> _events = [];
    private readonly List<Collider> _near = [];
    private readonly List<ScriptComponent> _receivers = [];

    public void NoteChange(Collider collider) => _changed.Add(collider);

    public void Remove(Collider collider)
    {
        _changed.Remove(collider);
        _settled.Remove(collider);
        if (!_touching.Remove(collider, out List<Collider>? others))
            return;
        foreach (Collider other in others)
        {
            _touching[other].Remove(collider);
            _events.Add(new(collider, other, IsEnter: false));
        }
    }

    public void Run()
    {
        // These marks are set before anything is compared, since Touch reads CanMove of both
        // colliders.
        foreach (Collider collider in _changed)
        {
            if (_settled.Add(collider))
                _newcomers.Add(collider);
            else
                collider.CanMove = true;
        }
        foreach (Collider collider in _changed)
            Compare(collider);
        // Cleared before scripts are called, so that what they change is kept for the next Run.
        _changed.Clear();
        _newcomers.Clear();

        // The count is read afresh each time, since a script may cause a Remove, which adds exits
        // while this loop runs.
        for (int i = 0; i < _events.Count; i++)
        {
            (Collider first, Collider second, bool isEnter) = _events[i];
            Tell(first, second, isEnter);
            Tell(second, first, isEnter);
        }
        _events.Clear();
    }

    private void Compare(Collider collider)
    {
        _near.Clear();
        Bounds bounds = collider.WorldBounds;
        system.Volumes.Collect(bounds.Min, bounds.Max, _near);
        if (collider.IsTrigger) // nothing else concerns a solid one
        {
            system.Scenery.Collect(bounds.Min, bounds.Max, _near);
            system.Bodies.Collect(bounds.Min, bounds.Max, _near);
        }
        // Something new that appears in an older volume counts as movable, or Touch would refuse a
        // pair in which neither can move. If both are new in this Run, this rule doesn't apply.
        if (!collider.CanMove && !collider.GameObject.IsStatic && _newcomers.Contains(collider))
            collider.CanMove = _near.Exists(other => other.IsTrigger && !_newcomers.Contains(other));
        _touching.TryGetValue(collider, out List<Collider>? touching);
        // Backwards, so that removing one doesn't shift those still to be looked at.
        for (int i = touching is null ? -1 : touching.Count - 1; i >= 0; i--)
        {
            Collider other = touching![i];
            if (_near.Contains(other) && Touch(collider, other))
                continue;
            touching.RemoveAt(i);
            _touching[other].Remove(collider);
            _events.Add(new(collider, other, IsEnter: false));
        }
        foreach (Collider other in _near)
        {
            // Known pairs are passed over, so when both colliders have changed, the second
            // comparison doesn't report the pair again.
            if (touching?.Contains(other) == true || !Touch(collider, other))
                continue;
            _touching.GetOrMake(collider).Add(other);
            _touching.GetOrMake(other).Add(collider);
            touching = _touching.GetOrMake(collider);
            _events.Add(new(collider, other, IsEnter: true));
        }
    }

    private bool Touch(Collider first, Collider second)
    {
        if (!(first.IsTrigger || second.IsTrigger) || !(first.CanMove || second.CanMove) || first.GameObject == second.GameObject
            || (first.AttachedBody is { } body && body == second.AttachedBody)
            || !system.LayersCollide(first.GameObject.Layer, second.GameObject.Layer))
            return false;
        // A solid surface is asked itself, since its hull is only the box around it: a volume in
        // the air above a valley would otherwise touch the ground.
        return second is SurfaceCollider { IsTrigger: false } ? second.Overlaps(first.Hull) : first.Overlaps(second.Hull);
    }

    private void Tell(Collider collider, Collider other, bool isEnter)
    {
        // Asked at the time of telling, as an earlier receiver may have destroyed one of them.
        if (!collider.Exists() || !other.Exists())
            return;
        Tell(collider.GameObject, other, isEnter);
        if (collider.AttachedBody is { } body && body.Exists() && body.GameObject != collider.GameObject)
            Tell(body.GameObject, other, isEnter);
    }

    private void Tell(GameObject target, Collider other, bool isEnter)
    {
        _receivers.Clear();
        // Gathered before the first call, so that a receiver may add or disable scripts without
        // upsetting this loop.
        foreach (ScriptComponent script in target.Enabled<ScriptComponent>())
        {
            if (ComponentClass.Of(script.GetType()).HearsTriggers)
                _receivers.Add(script);
        }
        for (int i = 0; i < _receivers.Count; i++)
        {
            if (isEnter)
                Guard.Run(_receivers[i], other, static (receiver, other) => receiver.OnTriggerEnter(other));
            else
                Guard.Run(_receivers[i], other, static (receiver, other) => receiver.OnTriggerExit(other));
        }
    }

    private readonly record struct Event(Collider First, Collider Second, bool IsEnter);
}
