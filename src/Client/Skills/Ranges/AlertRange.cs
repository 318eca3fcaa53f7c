namespace Client.Skills.Ranges;

/// <summary>Shows one mark while somebody is near its object, and another one while he is very near.</summary>
/// <remarks>It looks less often while he is far away.</remarks>
[ForScripts]
public sealed class AlertRange : ScriptComponent
{
    private const float ShortestInterval = 0.2f, LongestInterval = 1f; // seconds

    /// <summary>From this far outside the longest interval holds.</summary>
    private const float FarMargin = 6f;

    private Transform? _target;
    private float _outerRadius, _innerRadius;
    private GameObject? _middleObject, _innerObject;
    private Zone _zone;
    private float _nextCheckTime, _checkInterval = ShortestInterval; // in real time; starts at 0, so at first it looks in each frame

    private enum Zone
    {
        Unknown,
        Outside,
        Middle,
        Inner,
    }

    public override void OnCreate() => Enabled = false;

    /// <param name="target">Whoever may come near.</param>
    /// <param name="outerRadius">From where he is near.</param>
    /// <param name="innerRadius">From where he is very near.</param>
    /// <param name="middleObject">Shown between the two.</param>
    /// <param name="innerObject">Shown further in.</param>
    public void Init(Transform target, float outerRadius, float innerRadius, GameObject middleObject, GameObject innerObject)
    {
        (_target, _outerRadius, _innerRadius) = (target, outerRadius, innerRadius);
        (_middleObject, _innerObject) = (middleObject, innerObject);
        (_zone, _nextCheckTime) = (Zone.Unknown, 0f);
        Enabled = true;
    }

    public override void OnFrame()
    {
        if (!_target.Exists())
        {
            Enabled = false;
            return;
        }
        if (Clock.RealTime < _nextCheckTime)
            return;
        float distance = Vector3.Distance(Transform.Position, _target.Position);
        Enter(distance < _innerRadius ? Zone.Inner : distance < _outerRadius ? Zone.Middle : Zone.Outside);
        if (_zone == Zone.Outside)
        {
            float share = distance / (_outerRadius + FarMargin);
            _checkInterval = Scalar.LerpClamped(ShortestInterval, LongestInterval, Scalar.Clamp01(share * share));
        }
        _nextCheckTime += _checkInterval;
    }

    private void Enter(Zone zone)
    {
        if (zone == _zone)
            return;
        _zone = zone;
        _middleObject.IfExists()?.SetActive(zone == Zone.Middle);
        _innerObject.IfExists()?.SetActive(zone == Zone.Inner);
    }
}
