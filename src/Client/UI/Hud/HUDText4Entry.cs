namespace Client.UI.Hud;

/// <summary>A text of a <see cref="HUDText4"/>.</summary>
public sealed class HUDText4Entry(GameObject instance) : TemplateText(instance)
{
    internal override void Begin(in CombatText content, HudAssets assets, float now)
    {
        base.Begin(content, assets, now);
        CanvasGroup.Alpha = 0f;
        if (Player is null || !Player.Clip.Exists())
            return;
        GroupTransform.LocalScale = new(FloatingTexts.SmallestScale); // the clip brings it to its size
        Player.Stop();
        Player.Play();
    }
}
