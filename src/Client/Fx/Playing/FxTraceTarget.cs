using Client.Core;

namespace Client.Fx.Playing;

/// <summary>Sends its object straight to where a target is now. At the end of the way the object goes.</summary>
[ForScripts]
public sealed class FxTraceTarget : ScriptComponent
{
    private const float ShortestTrip = 0.0001f; // seconds

    public Transform? m_target;

    private Vector3 _destination;
    private float _flyTime, _speed, _elapsed;
    private bool _isMoving;

    /// <param name="range">Without effect.</param>
    /// <param name="flyTime">Seconds that the way takes.</param>
    /// <param name="offset">From the point of the target, in the world.</param>
    /// <param name="bindPoint">The name of a point of the target; if it has none, the target itself will do.</param>
    public void Init(Transform target, float range, float flyTime, Vector3 offset, string bindPoint)
    {
        m_target = target;
        Transform? point = GetPlayerBindPoint(target.GameObject, bindPoint);
        if (point is null)
            Log.Error("NO FIND " + bindPoint);
        _destination = (point ?? target).Position + offset;
        Transform.LookAt(_destination);
        _flyTime = flyTime > 0f ? flyTime : ShortestTrip;
        _speed = Vector3.Distance(Transform.Position, _destination) / _flyTime;
        (_elapsed, _isMoving) = (0f, true);
        Enabled = true;
    }

    /// <summary>The point of a name on an object, which may be the object itself; none when it has no such point.</summary>
    public Transform? GetPlayerBindPoint(GameObject? player, string name)
        => player.Exists() ? CommonUtil.FindDeepChild(player, name)?.Transform : null;

    public override void OnFrame()
    {
        if (!_isMoving)
            return;
        _elapsed += Clock.FrameTime;
        if (_elapsed < _flyTime)
        {
            Transform.Position = VectorMath.MoveTowards(Transform.Position, _destination, _speed * Clock.FrameTime);
            return;
        }
        _isMoving = false;
        GameObject.Destroy();
    }
}
