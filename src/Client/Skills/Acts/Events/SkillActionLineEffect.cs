/*
 * Draws the first line from the performer's bind point to the first target, and LineMode decides
 * whether and from where the other targets are joined. Each trigger removes the lines of the one
 * before and makes new ones through Draw. The end of the act removes none, but Release does.
 */
using Client.Fx.Playing;
using Client.Skills.Effects;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Joins the performer and the targets by lines, see <see cref="LineMode"/>. Each lives its own time, also past the end of the act.</summary>
public sealed class SkillActionLineEffect(SkillActionLineEffectData data, SkillPreviewActorBuilder owner)
    : PlacedEffectEvent(data, data.Effect, owner, (marker, template) => marker.PlaceAtBindPoint(template, owner, data.Effect))
{
    public override SkillPerformEventData? GetData() => Marker.Marker.Exists() ? base.GetData() : null;

    protected override void OnTrigger()
    {
        RemoveCopies();
        // A target without the bind point stays in the list as null, and Draw leaves out any line
        // that would touch it.
        Transform?[] ends = [.. Targets.Select(pair => pair.Target.FindBone(data.TargetBindPoint))];
        if (!Template.Exists() || ends.Length == 0)
            return;
        Draw(Template, Owner.FindBone(data.Effect.BindPoint), ends[0], Marker.Marker.Exists() ? Marker.Marker.Transform.LocalPosition : default);
        for (int i = 1; i < ends.Length; i++)
        {
            // With three targets, Chain joins 0 to 1 and 1 to 2; a mode other than Chain and
            // Single joins 0 to 1 and 0 to 2.
            if ((LineMode)data.LineMode != LineMode.Single)
                Draw(Template, ends[(LineMode)data.LineMode == LineMode.Chain ? i - 1 : 0], ends[i], Vector3.Zero);
        }
    }

    private void Draw(GameObject template, Transform? from, Transform? to, Vector3 offset)
    {
        if (from is null || to is null)
            return;
        GameObject line = PerformEffectObject.ChooseDetail(template, lowDetail: EffectLevel == 1).Clone();
        line.AddComponent<LineEffect>().Init(from, to, data.Effect.LifeTime, offset);
        line.GetComponent<FxLOD>()?.TurnEnable(true, EffectLevel);
        Copies.Add(line);
    }
}
