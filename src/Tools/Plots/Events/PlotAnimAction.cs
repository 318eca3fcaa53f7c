using Client.Actors.Looks;
using Tools.Plots.Records;

namespace Tools.Plots.Events;

/// <summary>Movements of the speaker, one after the other. While the plot stands still it shows the pose of the moment.</summary>
public sealed class PlotAnimAction : PlotEvent
{
    private float[] _lengths = [];
    private ActionComponent? _actor;
    private AnimationBlendSetting? _blends;
    private string _playing = "";

    /// <summary>Names of actions, such as "@greet". A new speaker empties the list.</summary>
    public string[]? animations
    {
        get;
        set
        {
            field = value;
            _lengths = value is not null && _actor.Exists() ? Array.ConvertAll(value, _actor.GetAnimationTimeLength) : [];
        }
    } = [];

    /// <summary>The movement at a moment; empty after the last one.</summary>
    /// <param name="elapsed">Seconds since the start.</param>
    /// <param name="fraction">How far the movement has come, from 0 to 1.</param>
    public string GetAnimationAt(float elapsed, out float fraction)
    {
        float end = 0f;
        for (int i = 0; i < _lengths.Length; i++)
        {
            end += _lengths[i];
            if (elapsed >= end)
                continue;
            fraction = (elapsed - (end - _lengths[i])) / _lengths[i];
            return animations![i];
        }
        fraction = 0f;
        return "";
    }

    /// <summary>Seconds of all movements together.</summary>
    public float GetTotalLength() => _lengths.Sum();

    public override void LoadData(PlotEventData record)
    {
        base.LoadData(record);
        if (record is PlotAnimEventData data)
            animations = data.animations;
    }

    public override PlotEventData ToData() => new PlotAnimEventData { startTime = startTime, animations = animations ?? [] };

    public override void Initialize()
    {
        _actor = player!.GetComponent<ActionComponent>();
        _blends = player.GetComponent<AnimationBlendSetting>();
        animations = [];
    }

    public override void OnBegin()
    {
        _playing = "";
        _actor.IfExists()?.StopAnimation();
    }

    public override void OnFinish() { }

    public override void UpdateTime(float elapsed)
    {
        if (!_actor.Exists() || GetAnimationAt(elapsed, out float fraction) is not { Length: > 0 } name)
            return;
        if (!_blends.Exists())
            _blends = player!.GetComponent<AnimationBlendSetting>();
        float blend = _blends.Exists() ? _blends.GetBlendValueByName(name[1..]) : 0f;
        if (!PlotMgr.m_isRuning)
        {
            if (_actor.GetAnimationData(_actor.GetAnimationNameByActionName(name)) is { } clip && _actor.m_kinetControl.Exists())
                _actor.m_kinetControl.Preview(clip, blend, fraction);
            _actor.SetSpeed(0f);
        }
        else if (name != _playing)
        {
            _actor.PlayAnimationWithBlend(name, blend, fraction, ended: null, layerWeight: 0f);
            _playing = name;
        }
    }
}
