using Client.Fx.Playing;
using Client.Skills.Acts.Records;
using Client.Skills.Effects;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Joins the performer and the targets by lines, see <see cref="LineMode"/>. Each lives its own time, also past the end of the act.</summary>
public sealed class SkillActionLineEffect : PlacedEffectEvent
{
    private readonly SkillActionLineEffectData _data;
    private readonly List<GameObject> _lines = [];

    public SkillActionLineEffect(SkillActionLineEffectData data, SkillPreviewActorBuilder owner) : base(data, data.Effect, owner)
    {
        _data = data;
        Place.PlaceAtBindPoint(Template, owner, data.Effect);
    }

    public override SkillPerformEventData? GetData() => Place.Marker.Exists() ? base.GetData() : null;

    protected override void OnTrigger()
    {
        RemoveCopies();
        Transform?[] ends = [.. Targets.Select(pair => pair.Target.FindBone(_data.TargetBindPoint))];
        if (!Template.Exists() || ends.Length == 0)
            return;
        Draw(Template, Owner.FindBone(_data.Effect.BindPoint), ends[0], Place.Marker.Exists() ? Place.Marker.Transform.LocalPosition : default);
        for (int i = 1; i < ends.Length; i++)
        {
            if ((LineMode)_data.LineMode != LineMode.Single)
                Draw(Template, ends[(LineMode)_data.LineMode == LineMode.Chain ? i - 1 : 0], ends[i], Vector3.Zero);
        }
    }

    protected override void RemoveCopies()
    {
        _lines.ForEach(static line => line.Destroy());
        _lines.Clear();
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
}
