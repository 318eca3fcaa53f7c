using Engine.UI;
using Engine.UI.Elements;

namespace Client.UI.Hud;

/// <summary>A text of a <see cref="HUDText5"/>.</summary>
public sealed class HUDText5Entry : TemplateText
{
    internal readonly RectTransform Rect;

    private readonly Text _line;

    internal HUDText5Entry(GameObject instance) : base(instance)
    {
        Rect = Part<RectTransform>("canvasgroup");
        _line = Part<Text>("canvasgroup/textroot/text/textLine");
    }

    internal override void Begin(in CombatText content, HudAssets assets, float now)
    {
        base.Begin(content, assets, now);
        _line.Content = content.Text;
        CanvasGroup.Alpha = 1f;
        (Rect.LocalScale, Rect.AnchoredPosition) = (Vector3.One, Vector2.Zero);
        Instance.Transform.SetAsLastSibling(); // before the older ones
    }

    /// <summary>How large the text is after some seconds: it grows to its peak and shrinks again.</summary>
    internal float ScaleAt(float time)
    {
        float more = Content.PeakScale - 1f;
        if (time <= Content.GrowTime)
            return 1f + (Content.GrowTime > 0f ? more * time / Content.GrowTime : more);
        return time <= Content.ShrinkTime ? 1f + more * (1f - (time - Content.GrowTime) / Content.ShrinkTime) : 1f;
    }
}
