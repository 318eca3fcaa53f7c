/*
 * Turns an actor's level facing from its current direction to a wanted one: a start fixes both
 * ends and the duration, then ticks interpolate by elapsed time.
 */
namespace Client.Actors.Behaviours;

/// <summary>Turns an actor on the spot.</summary>
public sealed class TurnBehavior() : ObjectBehavior(ObjectBehaviorKind.Turn)
{
    private Vector3 _from;
    private Vector3 _to;
    private float _duration;
    private float _elapsed;

    public override int MostKept => 2;

    /// <param name="direction">Where it is to look; the height doesn't matter.</param>
    /// <param name="speed">Degrees per second.</param>
    public void Init(Vector3 direction, float speed)
    {
        InitTimed(direction, 0f);
        // Needs both directions set above: 90 degrees at 180 per second take 0.5 seconds.
        _duration = speed > 0f ? VectorMath.Angle(_from, _to) / speed : 0f;
    }

    public void InitTimed(Vector3 direction, float seconds)
    {
        _from = Body!.Forward.Flat().Normalized();
        _to = direction.Flat().Normalized();
        _duration = seconds;
        _elapsed = 0f;
    }

    protected override bool GoOn(Transform body, float seconds)
    {
        _elapsed += seconds;
        // Tested before the division, so a duration of 0 ends at once.
        bool hasEnded = _elapsed >= _duration;
        body.Forward = hasEnded ? _to : VectorMath.Slerp(_from, _to, _elapsed / _duration);
        return hasEnded;
    }
}
