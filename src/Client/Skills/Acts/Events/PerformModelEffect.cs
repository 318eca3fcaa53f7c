/*
 * Starts three things on each target when the event triggers: a star cloned by MakeStar, a flash,
 * and a movement chosen by HitMode. OnTrigger keeps the stars in _stars, and End destroys them.
 * The flash and the movement are only started here, so End takes neither back.
 */
using Client.Fx.Surfaces;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>The targets are hit: each gets a star over its head, flashes, and staggers or flies.</summary>
public sealed class PerformModelEffect(PerformModelEffectData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private const float FlashTime = 0.1f; // seconds until it is brightest
    private const float Flash = 1.5f;

    private readonly GameObject? _template = LoadAsset<GameObject>("fx_hud_hit");
    private readonly List<GameObject> _stars = [];

    protected override void OnTrigger()
    {
        foreach ((_, SkillPreviewActorBuilder target) in Targets)
        {
            if (_template.Exists())
                _stars.Add(MakeStar(_template, target));
            TweenShaderEffect.ChangeHit(target.GetModelObject(), FlashTime, Flash);
            // A mode that is neither Hit nor within HitFlyA to HitFlyD gives no movement.
            if ((HitReaction)data.HitMode == HitReaction.Hit)
                target.React("@hit");
            else if ((HitReaction)data.HitMode is >= HitReaction.HitFlyA and <= HitReaction.HitFlyD)
                target.React("@hitfly");
        }
    }

    protected override void End()
    {
        _stars.ForEach(static star => star.Destroy());
        _stars.Clear();
    }

    private static GameObject MakeStar(GameObject template, SkillPreviewActorBuilder target)
    {
        GameObject star = template.Clone(ModelDisplaySlots.Instance.EffectsRoot);
        // The position is copied once, so the star doesn't follow the bone.
        if (target.FindBone("pa_hud") is { } head)
            star.Transform.Position = head.Position;
        return star;
    }
}
