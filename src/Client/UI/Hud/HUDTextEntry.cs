using Engine.WKit.Widgets;

namespace Client.UI.Hud;

/// <summary>A text of a <see cref="HUDText"/>.</summary>
public sealed class HUDTextEntry(WKLabel label) : FloatingText
{
    internal readonly WKLabel Label = label;

    /// <summary>Seconds that it stays before it rises.</summary>
    internal float StayTime;

    internal float Offset;

    /// <summary>The sum of the numbers that the text stands for; 0 for words.</summary>
    internal float NumericValue;

    internal float MovementStart => StartTime + StayTime;

    internal override bool Exists => Label.Exists();

    internal override void Show(bool isShown) => Label.GameObject.SetActive(isShown);
}
