using Engine.WKit.Widgets;

namespace Client.UI.Hud;

/// <summary>A text of a <see cref="HUDText"/>.</summary>
public sealed class HUDTextEntry(WKLabel label) : RisingText
{
    internal readonly WKLabel Label = label;

    /// <summary>The sum of the numbers that the text stands for; 0 for words.</summary>
    internal float NumericValue;

    internal override bool Exists => Label.Exists();

    internal override void Show(bool isShown) => Label.GameObject.SetActive(isShown);

    internal override void SetLook(float alpha, float scale)
    {
        Label.Alpha = alpha;
        Label.Transform.LocalScale = new(scale);
    }
}
