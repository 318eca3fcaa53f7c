using Client.Actors.Looks;
using Client.Lua;

namespace Client.Actors.Motors;

/// <summary>Carries its object from point to point, each at its time, and then takes itself off.</summary>
[ForScripts]
public sealed class JumpMotion : ScriptComponent
{
    private const float LookAhead = 0.1f; // seconds; the model faces where it will be by then

    private readonly List<(double Time, Vector3 Position)> _path = []; // from the start, in game time
    private int _reached; // points of the way
    private Transform? _model;
    private LuaFunctionRef? _onFallGround, _onMotionEnd;

    public override void OnCreate() => Enabled = false;

    /// <summary>Sets out, in place of any other jump that carries the object.</summary>
    /// <param name="points">The path from here.</param>
    /// <param name="times">Seconds from now at which the points are reached, in rising order.</param>
    public void StartMotion(Vector3[] points, float[] times)
    {
        Other()?.End();
        Other()?.Destroy(); // begun by the script that has heard of that end; this one is newer
        _path.Clear();
        _path.Add((Clock.ExactTime, Transform.Position));
        for (int i = 0; i < Math.Min(points.Length, times.Length); i++)
            _path.Add((Clock.ExactTime + times[i], points[i]));
        _reached = 1;
        _model = GetComponentInChildren<ActionComponent>()?.Transform;
        Enabled = true;
    }

    /// <summary>Sets the function that is called at each point: with 1 at the last one, with 0 at the others.</summary>
    public void RegisterOnFallGround(LuaFunctionRef? callback) => this.Hold(ref _onFallGround, callback);

    /// <summary>Sets the function that is called at the end of the path, or when another jump takes its place.</summary>
    public void RegisterOnMotionEnd(LuaFunctionRef? callback) => this.Hold(ref _onMotionEnd, callback);

    public override void OnFrame()
    {
        Vector3 position = PositionAt(Clock.ExactTime), ahead = (PositionAt(Clock.ExactTime + LookAhead) - position).Flat();
        Transform.Position = position;
        if (_model.Exists() && !ahead.IsZero())
        {
            _model.LocalRotation = Quaternion.Identity; // first: it may be the object itself
            Transform.Forward = ahead;
        }
        while (Enabled && _reached < _path.Count && _path[_reached].Time <= Clock.ExactTime)
        {
            _reached++;
            _onFallGround?.Call(_reached == _path.Count ? 1 : 0);
        }
        if (Enabled && _reached == _path.Count)
            End();
    }

    private JumpMotion? Other() => Array.Find(GameObject.GetComponents<JumpMotion>(), other => other != this && other.Enabled);

    private void End()
    {
        Enabled = false;
        this.Destroy();
        _onMotionEnd?.Call();
    }

    private Vector3 PositionAt(double time)
    {
        int next = 0;
        while (next < _path.Count && _path[next].Time <= time)
            next++;
        if (next == 0 || next == _path.Count)
            return _path[Math.Max(next - 1, 0)].Position;
        ((double start, Vector3 from), (double end, Vector3 to)) = (_path[next - 1], _path[next]);
        return VectorMath.Lerp(from, to, (float)((time - start) / (end - start)));
    }
}
