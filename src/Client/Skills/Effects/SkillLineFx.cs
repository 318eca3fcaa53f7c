using Client.Lua;

namespace Client.Skills.Effects;

/// <summary>Stretches its object between two others for some time, and then takes itself off. The object is one unit long, along z.</summary>
[ForScripts]
[LateOrder(1)] // once both are in place
public sealed class SkillLineFx : ScriptComponent
{
    private Transform? _source, _target;
    private Vector3 _offset;
    private float _lifeTime, _elapsed;
    private LuaFunctionRef? _onEnd;

    public SkillLineFx() => Enabled = false; // until it is played

    /// <summary>Starts, or goes on with other ends: the time that has passed counts. Nothing shows while an end is missing.</summary>
    /// <param name="lifeTime">In seconds.</param>
    /// <param name="offset">From the source, along its axes.</param>
    /// <param name="onEnd">Called once at the end.</param>
    public void Play(GameObject? source, GameObject? target, float lifeTime, Vector3 offset, LuaFunctionRef? onEnd)
    {
        if (!source.Exists() || !target.Exists())
        {
            GameObject.SetActive(false);
            onEnd?.Release();
            return;
        }
        GameObject.SetActive(true);
        (_source, _target, _offset, _lifeTime) = (source.Transform, target.Transform, offset, lifeTime);
        this.Hold(ref _onEnd, onEnd);
        Enabled = true;
    }

    /// <summary>Lets the line end elsewhere; none hides it, and its time stands still meanwhile.</summary>
    public void ChangeTarget(GameObject? target)
    {
        GameObject.SetActive(target.Exists());
        if (target.Exists())
            _target = target.Transform;
    }

    /// <summary>Ends it before its time.</summary>
    public void Stop()
    {
        _onEnd?.CallOnce();
        this.Destroy();
    }

    public override void OnLateFrame()
    {
        if (_source.Exists() && _target.Exists())
            Stretch(_source.Position + _source.TransformDirection(_offset), _target.Position);
        _elapsed += Clock.FrameTime;
        if (_elapsed >= _lifeTime)
            Stop();
    }

    private void Stretch(Vector3 from, Vector3 to)
    {
        Transform.Position = from;
        Transform.LocalScale = new(1f, 1f, Vector3.Distance(from, to));
        Transform.Forward = to - from;
    }
}
