using Client.Fx.Playing;
using Client.Skills.Acts;
using Client.Skills.Acts.Records;
using Client.Skills.Units;

namespace Client.Skills.Strikes;

/// <summary>Joins the performer and the targets by lines, see <see cref="LineMode"/>. Each lives its own time, also past the end of the act.</summary>
public sealed class SkillActionLineEffect : PlacedEffectEvent
{
    private readonly SkillLogicNodeA _data;
    private readonly List<GameObject> _lines = [];

    public SkillActionLineEffect(SkillLogicNodeA data, SkillPreviewActorBuilder owner) : base(data, data.Effect, owner)
    {
        _data = data;
        Place.PlaceAtBindPoint(Template, owner, data.Effect);
    }

    public override void OnTrigger()
    {
        RemoveCopies();
        if (!Template.Exists() || Targets.Count == 0)
            return;
        Transform?[] ends = [.. Targets.Select(target => target.FindBone(_data.TargetBindPoint))];
        Draw(Template, Owner.FindBone(_data.Effect.BindPoint), ends[0], Place.Marker.Exists() ? Place.Marker.Transform.LocalPosition : default);
        for (int i = 1; i < ends.Length; i++)
        {
            if ((LineMode)_data.LineMode != LineMode.Single)
                Draw(Template, ends[(LineMode)_data.LineMode == LineMode.Chain ? i - 1 : 0], ends[i], Vector3.Zero);
        }
    }

    public override SkillPerformEventData? GetData() => Place.Marker.Exists() ? base.GetData() : null;

    private void Draw(GameObject template, Transform? from, Transform? to, Vector3 offset)
    {
        if (from is null || to is null)
            return;
        GameObject line = PerformEffectObject.ChooseDetail(template, lowDetail: EffectLevel == 1).Clone();
        line.AddComponent<LineEffect>().Init(from, to, _data.Effect.LifeTime, offset);
        line.GetComponent<FxLOD>()?.TurnEnable(true, EffectLevel);
        _lines.Add(line);
    }

    protected override void RemoveCopies()
    {
        _lines.ForEach(static line => line.Destroy());
        _lines.Clear();
    }
}
