/*
 * Tweens the one stage that all performers share; End puts it back at the world's origin.
 */
using Client.Skills.Units;
using Engine.Tweens;

namespace Client.Skills.Acts.Events;

/// <summary>Lets the ground sink below everybody, until the act ends.</summary>
public sealed class SkillMoveElement(SkillMoveElementData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private Tween? _tween;

    /// <summary>
    /// The goal is measured from the performer: if he stands at height 0, a Distance of 3 takes the
    /// stage to height -3.
    /// </summary>
    protected override void OnTrigger()
        => _tween = SkillPreviewActorBuilder.StageTransform is { } stage && stage.Exists()
            ? Tween.Move(stage, Owner.GetWorldPosition() - Axis.Up * data.Distance, data.Duration)
            : null;

    protected override void End()
    {
        // Killed first, so that the tween can't move the stage again after the reset.
        _tween?.Kill();
        if (_tween?.Target is Transform stage && stage.Exists())
            stage.Position = Vector3.Zero;
    }
}
