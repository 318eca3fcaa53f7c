using Client.Fx.Playing;
using Client.Skills.Acts;
using Client.Skills.Acts.Records;
using Client.Skills.Units;

namespace Client.Skills.Strikes;

/// <summary>Joins the performer and the targets by lines, see <see cref="LineMode"/>. Each lives its own time, also past the end of the act.</summary>
public sealed class SkillActionLineEffect : SkillPerformEvent
{
    private readonly SkillLogicNodeA _data;
    private readonly GameObject? _template;
    private readonly PerformEffectObject _place = new();
    private readonly List<GameObject> _lines = [];

    public SkillActionLineEffect(SkillLogicNodeA data, SkillPreviewActorBuilder owner) : base(data, owner)
    {
        _data = data;
        _template = LoadAsset<GameObject>(data.Effect.EffectName);
        _place.PlaceAtBindPoint(_template, owner, data.Effect);
    }

    protected override IReadOnlySet<SkillWinType> WinTypes => FirstWindow;

    public override void OnTrigger()
    {
        RemoveLines();
        if (!_template.Exists() || Targets.Count == 0)
            return;
        Transform?[] ends = [.. Targets.Select(target => target.FindBone(_data.TargetBindPoint))];
        Draw(_template, Owner.FindBone(_data.Effect.BindPoint), ends[0], _place.Marker.Exists() ? _place.Marker.Transform.LocalPosition : default);
        for (int i = 1; i < ends.Length; i++)
        {
            if ((LineMode)_data.LineMode != LineMode.Single)
                Draw(_template, ends[(LineMode)_data.LineMode == LineMode.Chain ? i - 1 : 0], ends[i], Vector3.Zero);
        }
    }

    public override void Release()
    {
        RemoveLines();
        _place.Release();
    }

    public override SkillPerformEventData? GetData()
    {
        if (_template is null || !_place.Marker.Exists())
            return null;
        _place.StoreLocalPlacement(_data.Effect);
        return base.GetData();
    }

    private void Draw(GameObject template, Transform? from, Transform? to, Vector3 offset)
    {
        if (from is null || to is null)
            return;
        GameObject line = PerformEffectObject.ChooseDetail(template, lowDetail: EffectLevel == 1).Clone();
        line.AddComponent<LineEffect>().Init(from, to, _data.Effect.LifeTime, offset);
        line.GetComponent<FxLOD>()?.TurnEnable(true, EffectLevel);
        _lines.Add(line);
    }

    private void RemoveLines()
    {
        _lines.ForEach(static line => line.Destroy());
        _lines.Clear();
    }
}
