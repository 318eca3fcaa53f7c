namespace Client.Cameras.Shakes;

/// <summary>Pushes its object forward, holds it there and lets it come back.</summary>
[ForScripts]
[LateOrder(TimedShake.BeforeCamera)]
public sealed class VXCameraPush : ScriptComponent
{
    /// <summary>However many pushes come one after another, the object goes no further.</summary>
    private const float LongestDistance = 4f;

    private float _holdTime;
    private float _pushInTime;
    private float _returnTime;
    private float _pushInExponent;
    private float _returnExponent;
    private float _pushDistance;
    private float _lift;
    private float _elapsed;
    private float _distance;
    private float _startDistance;
    private Vector3 _startPosition;
    private Vector3 _restPosition;
    private Quaternion _restRotation = Quaternion.Identity;
    private bool _isReady;
    private bool _isReturning;

    private Vector3 Direction => Transform.LocalRotation.Rotate(Axis.Forward) + Axis.Up * _lift;

    public override void OnStart()
    {
        if (!_isReady)
            Enabled = false;
        GetReady();
    }

    /// <param name="holdTime">Seconds at the far end.</param>
    /// <param name="pushInTime">Seconds of the way there.</param>
    /// <param name="returnTime">Seconds of the way back.</param>
    /// <param name="pushInExponent">1 goes there evenly, more starts slower.</param>
    /// <param name="returnExponent">The same for the way back.</param>
    /// <param name="lift">How much it rises for each unit forward.</param>
    public void PlayCameraPush(
        float holdTime, float pushInTime, float returnTime, float pushInExponent, float returnExponent, float distance, float lift)
    {
        GetReady();
        _restRotation = GetComponent<VXCameraQuake>() is { } quake ? quake.RestRotation : Transform.LocalRotation;
        (_holdTime, _pushInTime, _returnTime) = (holdTime, pushInTime, returnTime);
        (_pushInExponent, _returnExponent, _lift) = (pushInExponent, returnExponent, lift);
        _elapsed = 0f;
        _isReturning = false;
        _startDistance = _distance;
        _startPosition = Transform.LocalPosition;
        _pushDistance = MathF.Min(LongestDistance - _distance, distance);
        Enabled = true;
    }

    public override void OnLateFrame()
    {
        _elapsed += Clock.FrameTime;
        float total = _holdTime + _pushInTime + _returnTime;
        if (_elapsed < _pushInTime + _holdTime)
        {
            float fraction = _elapsed < _pushInTime ? MathF.Pow(_elapsed / _pushInTime, _pushInExponent) : 1f;
            _distance = _startDistance + fraction * _pushDistance;
            Transform.LocalPosition = _startPosition + Direction * (fraction * _pushDistance);
        }
        else if (_elapsed < total)
        {
            if (!_isReturning)
                (_isReturning, _distance) = (true, _startDistance + _pushDistance); // a long frame may have passed the far end
            _distance *= MathF.Pow((total - _elapsed) / _returnTime, _returnExponent);
            Transform.LocalPosition = _restPosition + Direction * _distance;
        }
        else
        {
            _distance = 0f;
            Transform.LocalPosition = _restPosition;
            if (GetComponent<VXCameraQuake>() is not { Enabled: true })
                Transform.LocalRotation = _restRotation;
            Enabled = false;
        }
    }

    /// <summary>Comes back to where the object is now; a push that is on its way goes on from here.</summary>
    internal void RestHere()
    {
        _startPosition += Transform.LocalPosition - _restPosition;
        (_isReady, _restPosition) = (true, Transform.LocalPosition);
    }

    private void GetReady()
    {
        if (!_isReady)
            RestHere();
    }
}
