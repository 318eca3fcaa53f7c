using Client.Cameras.Modes;
using Client.Lua;

namespace Client.Cameras;

/// <summary>Introduces somebody: the view flies towards him, stays a while and comes back to the player.</summary>
[ForScripts]
public sealed class BossCamMotion : ScriptComponent
{
    /// <summary>Squared; nearer to its end than this, the flight counts as over.</summary>
    private const float ReachSquared = 0.2f;

    private static readonly PerWorld<BossCamMotion?> Running = new(); // whose flight has the view; a new one takes it over

    private Transform? _rig;
    private Vector3 _end;
    private float _speed;
    private float _untilCall;
    private float _untilEnd;
    private LuaFunctionRef? _onMotionEnd;

    /// <summary>Whether such a flight has the view now.</summary>
    internal static bool HasView => Running.Value.Exists();

    private static MainCameraController Follow => MainCamera.Instance.camMain;

    public override void OnCreate() => Enabled = _rig is not null;

    /// <summary>Keeps a function that hears once when the view has arrived.</summary>
    public void RegisterOnMotionEnd(LuaFunctionRef? callback) => this.Hold(ref _onMotionEnd, callback);

    /// <param name="target">Who is introduced.</param>
    /// <param name="offset">From his feet to the point that the view looks at.</param>
    /// <param name="startDistance">Before him, where the flight starts.</param>
    /// <param name="endDistance">Before him, where it ends.</param>
    /// <param name="speed">The share of the way that is left which it makes in a second.</param>
    /// <param name="callDelay">Seconds from the arrival to the call of the function.</param>
    /// <param name="holdTime">Seconds from there to the way back.</param>
    /// <param name="angle">Degrees by which the way comes down from his height; below 0 it comes from above.</param>
    public void StartMotion(
        GameObject target, Vector3 offset, float startDistance, float endDistance, float speed, float callDelay, float holdTime, float angle)
    {
        Transform body = target.Transform; // first: without a target the view stays the player's
        Running.Value = this;
        _rig = Follow.transform;
        Follow.enable = false;
        (_speed, _untilCall, _untilEnd) = (speed, callDelay, callDelay + holdTime);
        Vector3 direction = Rotations.AngleAxis(angle, body.Right).Rotate(body.Forward), middle = body.Position + offset;
        _end = middle + direction * endDistance;
        _rig.Position = middle + direction * startDistance;
        _rig.Forward = -direction;
        Enabled = true;
    }

    public override void OnFrame()
    {
        if (!_rig.Exists() || Running.Value != this)
        {
            _onMotionEnd?.CallOnce();
            Destroy();
            return;
        }
        _rig.Position = VectorMath.Lerp(_rig.Position, _end, Clock.FrameTime * _speed);
        if (Vector3.DistanceSquared(_rig.Position, _end) > ReachSquared)
            return;
        _untilCall -= Clock.FrameTime;
        if (_untilCall <= 0f)
            _onMotionEnd?.CallOnce();
        _untilEnd -= Clock.FrameTime;
        if (_untilEnd <= 0f)
            Destroy();
    }

    /// <remarks>Also when the scene goes half-way, or whoever is introduced is hidden.</remarks>
    public override void OnDisable()
    {
        if (Running.Value != this)
            return;
        Running.Value = null;
        Follow.enable = true;
        MainCamera.Instance.GlideBack();
    }
}
