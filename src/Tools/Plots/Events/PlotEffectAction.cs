using Engine;
using Engine.Animation;
using Engine.Particles;
using Tools.Plots.Records;

namespace Tools.Plots.Events;

/// <summary>Shows an effect on the speaker or in front of the screen, always as it looks at the moment of the plot's clock.</summary>
/// <param name="uiRoot">Carries effects in front of the screen.</param>
public sealed class PlotEffectAction(GameObject? uiRoot) : PlotActionItem
{
    public GameObject? effectTemplate;

    /// <summary>Whether it shows in front of the screen, not on the speaker.</summary>
    public bool onUi;

    private Transform? _bindTransform;
    private GameObject? _effect;
    private int _sourceId; // of the template that the effect was made from
    private ParticleSystem[] _particles = [];
    private ClipPlayer[] _clips = [];
    private float _lastSampleTime;

    /// <summary>The part of the speaker that carries the effect.</summary>
    public string bindPoint { get; private set; } = "pa_position";

    public void SetBindPoint(string name)
    {
        bindPoint = name;
        _bindTransform = player.Exists()
            ? Array.Find(player.GetComponentsInChildren<Transform>(includeInactive: true), part => part.Name == name)
            : null;
    }

    public override void LoadData(PlotEventData record)
    {
        base.LoadData(record);
        if (record is not PlotEffectActionData data)
            return;
        effectTemplate = PlotDataExporter.LoadAssetById<GameObject>(data.effectResId);
        SetBindPoint(data.bindPoint);
        onUi = data.onUi;
    }

    public override PlotEventData ToData()
    {
        int id = PlotDataExporter.GetResPathId(effectTemplate);
        if (effectTemplate.Exists() && id == 0)
            Log.Error("需要添加特效资源到ResPathConfig.xls表," + effectTemplate.Name);
        return new PlotEffectActionData { startTime = startTime, duration = duration, effectResId = id, bindPoint = bindPoint, onUi = onUi };
    }

    /// <remarks>Or the effect would look for its place on the speaker before.</remarks>
    public override void Initialize() => SetBindPoint(bindPoint);

    public override void OnBegin() { }

    public override void UpdateTime(float elapsed)
    {
        CreateEffectGo();
        if (elapsed == _lastSampleTime)
            return;
        SampleAt(elapsed);
        _lastSampleTime = elapsed;
    }

    public override void OnFinish() => DestroyEffect();

    public override void OnRewindOut() => DestroyEffect();

    /// <summary>Makes the effect, anew when it has changed, and puts it in its place.</summary>
    public void CreateEffectGo()
    {
        if (effectTemplate.Exists() && (effectTemplate.InstanceId != _sourceId || !_effect.Exists())) // it may have gone with a speaker
        {
            DestroyEffect();
            _effect = effectTemplate.Clone();
            _sourceId = effectTemplate.InstanceId;
            _particles = _effect.GetComponentsInChildren<ParticleSystem>();
            _clips = _effect.GetComponentsInChildren<ClipPlayer>();
        }
        if (!_effect.Exists())
            return;
        if (!onUi)
            _effect.Transform.SetParent(_bindTransform.Exists() ? _bindTransform : null);
        else if (uiRoot.Exists())
            _effect.Transform.SetParent(uiRoot.Transform);
        else
            Log.Error("CreateEffectGo 没有找到ui跟节点");
        (_effect.Transform.LocalPosition, _effect.Transform.LocalRotation, _effect.Transform.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
    }

    /// <summary>Shows the effect as it looks some seconds after its start.</summary>
    public void SampleAt(float seconds)
    {
        foreach (ParticleSystem system in _particles)
            system.IfExists()?.Simulate(seconds, withChildren: false);
        foreach (ClipPlayer player in _clips)
        {
            if (!player.Exists() || !player.Play() || player.GetState(player.Clip!.Name) is not { } state)
                continue;
            state.Time = seconds;
            player.Sample();
            player.Stop();
        }
    }

    public void DestroyEffect()
    {
        if (_effect.Exists())
            PlotDataExporter.DestroyObject(_effect);
        _effect = null;
        _sourceId = 0;
        _particles = [];
        _clips = [];
    }
}
