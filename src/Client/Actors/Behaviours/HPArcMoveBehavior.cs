using Client.Actors.Reports;

namespace Client.Actors.Behaviours;

/// <summary>Carries the player's own actor around a centre, the short way to a place.</summary>
/// <remarks>Scripts that let somebody circle report it themselves; the clock of all reports hears of it.</remarks>
public sealed class HPArcMoveBehavior() : HostMoveBehavior(ObjectBehaviorKind.HPArcMove)
{
    private Vector3 _target;
    private Vector3 _centre;
    private float _remaining; // seconds
    private float _turnSpeed; // degrees per second

    /// <param name="target">Tells how far round it goes.</param>
    /// <param name="speed">Metres per second along the arc.</param>
    public void Init(Vector3 target, Vector3 centre, float speed)
    {
        (_target, _centre) = (target, centre);
        ChangeSpeed(speed);
    }

    public void ChangeSpeed(float speed)
    {
        Vector3 from = (Body!.Position - _centre).Flat(), to = (_target - _centre).Flat();
        float radius = from.Length();
        bool canTurn = radius > 0.001f && speed > 0f;
        _turnSpeed = canTurn ? speed / radius * Scalar.RadiansToDegrees : 0f;
        _remaining = canTurn ? VectorMath.Angle(from, to) / _turnSpeed : 0f;
        if (Vector3.Cross(from, to).Y <= 0f)
            _turnSpeed = -_turnSpeed;
        CountReport(hasStopped: false);
    }

    public override void Finish(bool isReplaced)
    {
        if (!isReplaced)
            CountReport(hasStopped: true);
    }

    protected override bool GoOn(Transform body, float seconds)
    {
        MoveBehaviourUtil.Elapsed += seconds;
        _remaining -= seconds;
        if (_remaining <= 0f)
        {
            body.Position = OnGround(body.Position);
            return true;
        }
        Vector3 before = body.Position;
        Vector3 arm = Quaternion.CreateFromAxisAngle(Axis.Up, _turnSpeed * seconds * Scalar.DegreesToRadians).Rotate(before - _centre);
        body.Position = OnGround(_centre + arm);
        body.Forward = (body.Position - before).Flat();
        if (MoveBehaviourUtil.IsSendDue())
            CountReport(hasStopped: false);
        return false;
    }
}
