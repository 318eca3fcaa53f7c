using Client.Lua;
using Engine.Particles;

namespace Client.Skills.Effects;

/// <summary>Flies its object from where it is to a place, on a path that points bend, and then takes itself off.</summary>
/// <remarks>The place is fixed at the start: a target that moves on is missed.</remarks>
[ForScripts]
public sealed class SkillFlyFx : ScriptComponent
{
    private Vector3 _start, _end;
    private Vector3[] _controlPoints = [];
    private float _flightTime, _exponent, _elapsed;
    private LuaFunctionRef? _onArrive;

    public SkillFlyFx() => Enabled = false; // until it is played

    /// <summary>Sets out, in place of any other flight of the object.</summary>
    /// <param name="target">What it flies to; none: to the place that the source and the offset give.</param>
    /// <param name="offset">From the source to that place: to its right, up and ahead.</param>
    /// <param name="controlPoints">Offsets in the world that bend the path: the first one early on, the last one near the end.</param>
    /// <param name="flightTime">Seconds to that place; the path to a target is flown with the same speed.</param>
    /// <param name="exponent">1 flies evenly, more starts slowly and ends fast.</param>
    /// <param name="onArrive">Called once at the end, or when another flight takes its place.</param>
    public void Play(
        GameObject source, GameObject? target, Vector3 offset, Vector3[] controlPoints, float flightTime, float exponent, LuaFunctionRef? onArrive)
    {
        Other()?.End();
        Other()?.Destroy(); // begun by the script that has heard of that end; this one is newer
        this.Hold(ref _onArrive, onArrive);
        GameObject.SetActive(true);
        ClearTrails();
        Vector3 anchor = source.Transform.Position + source.Transform.TransformDirection(offset);
        (_start, _controlPoints, _exponent, _elapsed) = (Transform.Position, [.. controlPoints], exponent, 0f);
        (_end, _flightTime) = (anchor, flightTime);
        if (target.Exists())
        {
            _end = target.Transform.Position;
            float reach = Vector3.Distance(_start, anchor);
            _flightTime = reach > 0f ? flightTime * Vector3.Distance(_start, _end) / reach : 0f;
        }
        Enabled = true;
    }

    public override void OnFrame()
    {
        _elapsed += Clock.FrameTime;
        bool isThere = !(_elapsed < _flightTime);
        Vector3 position = isThere ? _end : PositionAt(MathF.Pow(_elapsed / _flightTime, _exponent));
        Transform.Forward = position - Transform.Position;
        Transform.Position = position;
        if (isThere)
            End();
    }

    private SkillFlyFx? Other() => Array.Find(GameObject.GetComponents<SkillFlyFx>(), other => other != this && other.Enabled);

    private void End()
    {
        Enabled = false;
        _onArrive?.CallOnce();
        this.Destroy();
    }

    /// <param name="share">Of the path, from 0 to 1.</param>
    private Vector3 PositionAt(float share)
    {
        Vector3 position = Vector3.Lerp(_start, _end, share);
        int count = _controlPoints.Length;
        for (int i = 0; i < count; i++)
            position += MathF.Pow(share, i + 1) * MathF.Pow(1f - share, count - i) * _controlPoints[i];
        return position;
    }

    /// <summary>The jump to the start shall leave none.</summary>
    private void ClearTrails()
    {
        TrailRenderer[] trails = GetComponentsInChildren<TrailRenderer>(includeInactive: true);
        Log.Warning($"------------aaaaaaaaaaa{trails.Length}");
        foreach (TrailRenderer trail in trails)
            trail.Clear();
    }
}
