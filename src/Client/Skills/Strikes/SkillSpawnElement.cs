using Client.Fx.Playing;
using Client.Skills.Acts;
using Client.Skills.Acts.Records;
using Client.Skills.Units;

namespace Client.Skills.Strikes;

/// <summary>Throws an effect from the performer to each target. What flies when the act ends flies on.</summary>
public sealed class SkillSpawnElement : SkillPerformEvent
{
    private readonly SkillSpawnElementData _data;
    private readonly GameObject? _template;
    private readonly PerformEffectObject _place = new();
    private readonly List<GameObject> _missiles = [];

    public SkillSpawnElement(SkillSpawnElementData data, SkillPreviewActorBuilder owner) : base(data, owner)
    {
        _data = data;
        _template = LoadAsset<GameObject>(data.Effect.EffectName);
        _place.PlaceAtBindPoint(_template, owner, data.Effect);
    }

    protected override IReadOnlySet<SkillWinType> WinTypes => FirstWindow;

    public override void OnTrigger()
    {
        RemoveMissiles();
        foreach (SkillPreviewActorBuilder target in Targets)
        {
            if (_place.Spawn(lowDetail: EffectLevel == 1) is not { } missile)
                return;
            missile.AddComponent<FlyEffect>().Init(
                Owner.GetModelObject(), target.FindBone(_data.TargetBindPoint)?.GameObject, _data.PointA, [.. _data.Points],
                _data.Effect.LifeTime, _data.ValueQ);
            missile.GetComponent<FxLOD>()?.TurnEnable(true, EffectLevel);
            _missiles.Add(missile);
        }
    }

    public override void Release()
    {
        RemoveMissiles();
        _place.Release();
    }

    public override SkillPerformEventData? GetData()
    {
        if (_template is null)
            return null;
        _place.StoreLocalPlacement(_data.Effect);
        return base.GetData();
    }

    private void RemoveMissiles()
    {
        _missiles.ForEach(static missile => missile.Destroy());
        _missiles.Clear();
    }
}
