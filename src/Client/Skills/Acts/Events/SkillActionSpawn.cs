using Client.Fx.Playing;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Sends an object straight from a point of the performer to each target.</summary>
/// <remarks>Until the act ends the point stands where the record says. An editor may put it elsewhere before the act is played.</remarks>
public sealed class SkillActionSpawn : SkillPerformEvent
{
    private readonly SkillActionSpawnData _data;
    private readonly GameObject? _template;

    public SkillActionSpawn(SkillActionSpawnData data, SkillPreviewActorBuilder owner) : base(data, owner)
    {
        _data = data;
        _template = LoadAsset<GameObject>(data.ObjectName);
        PlaceStart();
    }

    public override SkillPerformEventData? GetData()
    {
        if (Owner.FindBone(_data.FromBindPoint) is { } start && Owner.Changes.IsHeldBy(this))
            _data.Offset = start.LocalPosition;
        return base.GetData();
    }

    protected override void OnTrigger()
    {
        if (!_template.Exists() || PlaceStart() is not { } start)
            return;
        if (_data.HoldTime <= 0f)
            _data.HoldTime = 1f;
        foreach ((_, SkillPreviewActorBuilder target) in Targets)
        {
            GameObject copy = _template.Clone(start.Position, Quaternion.Identity);
            copy.Transform.LocalScale = Vector3.One;
            copy.SetActive(true);
            copy.GetOrAddComponent<FxTraceTarget>().Init(
                target.GetModelObject().Transform, _data.Range, _data.HoldTime, _data.Offset, _data.ToBindPoint);
        }
    }

    private Transform? PlaceStart()
    {
        Transform? start = Owner.FindBone(_data.FromBindPoint);
        if (start is not null)
            Change(SkillPreviewActorBuilder.Position, start, _data.Offset);
        return start;
    }
}
