using Engine.Input;

namespace Client.Fx.Surfaces;

/// <summary>Shifts its object a little when the device is tilted.</summary>
[Unread("lastTilt", "restPosition", "targetPosition", "blend")]
public sealed class AccelerationMove : ScriptComponent
{
    private const float UnitsPerG = 100f;
    private const float GlidesPerSecond = 4f;

    /// <summary>Where this one stands at first is the place to return to; none: where the object itself does.</summary>
    public Transform? trans;

    /// <summary>The least tilt that moves the object, in its units.</summary>
    public int delta = 5;

    private Vector3 _lastTilt, _restPosition, _targetPosition;
    private float _blend = 1.5f; // above 1 it rests

    public override void OnStart() => _restPosition = (trans.Exists() ? trans : Transform).LocalPosition;

    public override void OnFrame()
    {
        Vector3 tilt = new Vector3(UserInput.Acceleration.X, UserInput.Acceleration.Z, 0f) * UnitsPerG;
        if (MathF.Abs(_lastTilt.X - tilt.X) >= delta)
            GlideTo(tilt with { Y = _lastTilt.Y });
        if (MathF.Abs(_lastTilt.Y - tilt.Y) >= delta)
            GlideTo(tilt with { X = _lastTilt.X });
        _blend += GlidesPerSecond * Clock.FrameTime;
        if (_blend <= 1f)
            Transform.LocalPosition = Vector3.Lerp(Transform.LocalPosition, _targetPosition, _blend);
    }

    private void GlideTo(Vector3 tilt) => (_blend, _lastTilt, _targetPosition) = (0f, tilt, _restPosition + tilt);
}
