using Client.Fx.Playing;
using Client.Skills.Acts;
using Client.Skills.Acts.Records;
using Client.Skills.Units;

namespace Client.Skills.Strikes;

/// <summary>Sends an object straight from a point of the performer to each target.</summary>
public sealed class SkillActionSpawn : SkillPerformEvent
{
    private readonly SkillPositionEventData _data;
    private readonly GameObject? _template;

    public SkillActionSpawn(SkillPositionEventData data, SkillPreviewActorBuilder owner) : base(data, owner)
    {
        _data = data;
        _template = LoadAsset<GameObject>(data.ObjectName);
        if (owner.FindBone(data.FromBindPoint) is { } start)
            start.LocalPosition = data.Offset;
    }

    protected override IReadOnlySet<SkillWinType> WinTypes => FirstWindow;

    public override void OnTrigger()
    {
        if (!_template.Exists() || Owner.FindBone(_data.FromBindPoint) is not { } start)
            return;
        if (_data.HoldTime <= 0f)
            _data.HoldTime = 1f;
        foreach (SkillPreviewActorBuilder target in Targets)
        {
            if (!target.GetModelObject().Exists())
                continue;
            GameObject copy = _template.Clone(start.Position, Quaternion.Identity);
            copy.Transform.LocalScale = Vector3.One;
            copy.SetActive(true);
            copy.GetOrAddComponent<FxTraceTarget>().Init(
                target.GetModelObject().Transform, _data.Range, _data.HoldTime, _data.Offset, _data.ToBindPoint);
        }
    }

    public override SkillPerformEventData? GetData()
    {
        if (Owner.FindBone(_data.FromBindPoint) is { } start)
            _data.Offset = start.LocalPosition;
        return base.GetData();
    }
}
