using Client.Fx.Surfaces;
using Client.Skills.Acts;
using Client.Skills.Acts.Records;
using Client.Skills.Units;

namespace Client.Skills.Strikes;

/// <summary>The targets are hit: each gets a star over its head, flashes, and staggers or flies.</summary>
public sealed class PerformModelEffect(PerformModelEffectData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private const float FlashTime = 0.1f; // seconds until it is brightest
    private const float Flash = 1.5f;

    private readonly GameObject? _template = LoadAsset<GameObject>("fx_hud_hit");
    private readonly List<GameObject> _stars = [];

    public override void OnTrigger()
    {
        if (Targets.Count == 0)
            return;
        RemoveStars();
        foreach (SkillPreviewActorBuilder target in Targets)
        {
            if (_template.Exists())
                _stars.Add(MakeStar(_template, target));
            TweenShaderEffect.ChangeHit(target.GetModelObject(), FlashTime, Flash);
            if ((HitReaction)data.HitMode == HitReaction.Hit)
                target.PlayAction("@hit", 0f);
            else if ((HitReaction)data.HitMode is >= HitReaction.HitFlyA and <= HitReaction.HitFlyD)
                target.PlayAction("@hitfly", 0f);
        }
    }

    public override void Stop()
    {
        base.Stop();
        RemoveStars();
    }

    public override void Release() => RemoveStars();

    private static GameObject MakeStar(GameObject template, SkillPreviewActorBuilder target)
    {
        GameObject star = template.Clone(ModelDisplaySlots.Instance.EffectsRoot);
        if (target.FindBone("pa_hud") is { } head)
            star.Transform.Position = head.Position;
        return star;
    }

    private void RemoveStars()
    {
        _stars.ForEach(static star => star.Destroy());
        _stars.Clear();
    }
}
