using Client.Lua;

namespace Client.Fx.Playing;

/// <summary>Flies its object to another, which may move: first up, then ever faster towards it. At the end it takes itself off.</summary>
[ForScripts]
public sealed class FlyToTarget : ScriptComponent
{
    /// <summary>Whether the object goes too when it is there.</summary>
    public bool destroyOnFinished;

    private Transform? _target;
    private Vector3 _offset;
    private float _speed = 3f, _blend = 1.5f, _power = 2f, _endDistanceSquared = 1f, _elapsed;
    private LuaFunctionRef? _ended;
    private Action? _endedForEngine;

    /// <summary>Sets out, in place of any other flight of the object.</summary>
    /// <param name="target">Where to; once it is gone, the flight is over.</param>
    /// <param name="speed">Up, in units a second, and towards the target, in shares of the way.</param>
    /// <param name="blend">How soon it turns from the way up to the target: 2 takes half a second.</param>
    /// <param name="power">How much faster it gets towards the target.</param>
    /// <param name="arrivalDistance">From how near the target counts as reached.</param>
    /// <param name="offset">From the target, in the world.</param>
    public void FlyTo(Transform? target, float speed, float blend, float power, float arrivalDistance, Vector3 offset)
    {
        if (Other() is { } last)
        {
            last.Destroy();
            last.ReportEnd();
            Other()?.Destroy(); // begun by the script that has heard of that end; this one is newer
        }
        (_target, _speed, _blend, _power, _offset) = (target, speed, blend, power, offset);
        _endDistanceSquared = arrivalDistance * arrivalDistance;
        _elapsed = 0f;
    }

    /// <summary>Sets the script function that gets the object's id as a text at the end, or when another flight takes its place.</summary>
    public void RegisterOnFlyToEnd(LuaFunctionRef? callback) => this.Hold(ref _ended, callback);

    /// <summary>Sets what runs at the end, after the script function.</summary>
    public void RegisterOnFlyToEnd4Engine(Action? callback) => _endedForEngine = callback;

    public override void OnFrame()
    {
        if (!this.Exists()) // maybe together with its target, which then isn't reached
            return;
        if (!_target.Exists())
        {
            Finish();
            return;
        }
        float seconds = Clock.FrameTime;
        Vector3 goal = _target.Position + _offset, here = Transform.Position;
        Vector3 up = here + Axis.Up * (seconds * _speed);
        Vector3 towards = VectorMath.Lerp(here, goal, seconds * _speed * MathF.Pow(_elapsed + 1f, _power));
        Vector3 next = VectorMath.Lerp(up, towards, _elapsed * _blend);
        Transform.Position = next;
        _elapsed += seconds;
        if (Vector3.DistanceSquared(next, goal) <= _endDistanceSquared)
            Finish();
    }

    private FlyToTarget? Other() => Array.Find(GameObject.GetComponents<FlyToTarget>(), other => other != this && other._target is not null);

    private void Finish()
    {
        ReportEnd();
        this.Destroy();
        if (destroyOnFinished)
            GameObject.Destroy();
    }

    private void ReportEnd()
    {
        Action? endedForEngine = _endedForEngine;
        _endedForEngine = null; // the script may begin another flight, which would end this one again
        _ended?.CallOnce(GameObject.InstanceId.ToString());
        endedForEngine?.Invoke();
    }
}
