namespace Client.Fx.Playing;

/// <summary>Keeps its object beside another: it waits until that has moved on a little, and then catches up smoothly.</summary>
[ForScripts]
public sealed class FxFollowingTarget : ScriptComponent
{
    private const float ArriveSqrDistance = 0.01f;

    public Transform? m_target;

    /// <summary>To the target's right, up and ahead.</summary>
    public Vector3 m_offset;

    private float _threshold = 0.2f, _speed = 5.5f;
    private Vector3 _lastPosition;
    private bool _isFollowing;

    /// <summary>Goes to the target at once, and follows it from then on.</summary>
    /// <param name="threshold">The squared distance from which it moves.</param>
    /// <param name="speed">Of catching up: the share of the distance that is left, a second.</param>
    /// <param name="offset">To the target's right, up and ahead.</param>
    public void Init(Transform? target, float threshold, float speed, Vector3 offset)
    {
        (m_target, _threshold, _speed, m_offset) = (target, threshold, speed, offset);
        if (target.Exists())
            Transform.Position = _lastPosition = PositionAt(target);
        Enabled = true;
    }

    public override void OnFrame()
    {
        if (!m_target.Exists())
            return;
        Vector3 goal = PositionAt(m_target);
        _isFollowing |= Vector3.DistanceSquared(goal, _lastPosition) >= _threshold;
        if (_isFollowing)
        {
            _lastPosition = VectorMath.Lerp(_lastPosition, goal, Clock.FrameTime * _speed);
            if (Vector3.DistanceSquared(_lastPosition, goal) <= ArriveSqrDistance)
                (_lastPosition, _isFollowing) = (goal, false);
        }
        Transform.Position = _lastPosition;
    }

    private Vector3 PositionAt(Transform target) => target.Position + target.TransformDirection(m_offset);
}
