using Engine.UI;
using Engine.UI.Canvases;
using Engine.UI.Controls;
using Engine.UI.Elements;
using Engine.UI.Fonts;

namespace Engine.Tweens;

// The ready-made tweens of the user interface.
public partial class Tween
{
    /// <summary>Moves a rectangle by its anchored position.</summary>
    public static Tween MoveAnchored(RectTransform target, Vector2 end, float seconds)
        => new(target, () => target.AnchoredPosition.AsVector4(), value => target.AnchoredPosition = value.AsVector2(), end.AsVector4(), seconds);

    public static Tween MoveAnchoredX(RectTransform target, float end, float seconds)
        => new(target, () => new(target.AnchoredPosition.X), value => target.AnchoredPosition = target.AnchoredPosition with { X = value.X }, new(end), seconds);

    public static Tween MoveAnchoredY(RectTransform target, float end, float seconds)
        => new(target, () => new(target.AnchoredPosition.Y), value => target.AnchoredPosition = target.AnchoredPosition with { Y = value.X }, new(end), seconds);

    /// <summary>Changes a rectangle's size beyond its anchors.</summary>
    public static Tween Resize(RectTransform target, Vector2 end, float seconds)
        => new(target, () => target.SizeDelta.AsVector4(), value => target.SizeDelta = value.AsVector2(), end.AsVector4(), seconds);

    /// <summary>Scrolls up and down, or to the sides where it can't. 0 is the lower left end, 1 the upper right.</summary>
    public static Tween Scroll(ScrollRect target, float end, float seconds)
        => target.Vertical
            ? new(target, () => new(target.VerticalNormalizedPosition), value => target.VerticalNormalizedPosition = value.X, new(end), seconds)
            : new(target, () => new(target.HorizontalNormalizedPosition), value => target.HorizontalNormalizedPosition = value.X, new(end), seconds);

    /// <summary>Changes how much of an image is filled, from 0 to 1.</summary>
    public static Tween Fill(Image target, float end, float seconds)
        => new(target, () => new(target.FillAmount), value => target.FillAmount = value.X, new(end), seconds);

    public static Tween Slide(Slider target, float end, float seconds)
        => new(target, () => new(target.Value), value => target.Value = value.X, new(end), seconds);

    /// <summary>Fades everything of a group.</summary>
    /// <param name="end">From 0, invisible, to 1.</param>
    public static Tween Fade(CanvasGroup target, float end, float seconds)
        => new(target, () => new(target.Alpha), value => target.Alpha = value.X, new(end), seconds);

    /// <summary>Writes a text letter by letter in place of the old one.</summary>
    public static Tween Type(Text target, string text, float seconds)
    {
        TypedText typed = new(text, target.RichText);
        return new(target, () => default, value => target.Content = typed.Begin((int)MathF.Round(value.X)), new(typed.Length), seconds);
    }
}
