using Engine.UI.Elements;
using Engine.WKit.Widgets;

namespace Client.UI.Hud;

/// <summary>Shows a cool-down on the toolkit sprite of its object.</summary>
public sealed class CoolDownComponet : CoolDownDisplay
{
    private static readonly Color Gray = new Color32(110, 110, 110);

    private WKBasicSprite? _sprite;

    /// <summary>Lies over the picture: grey while the cool-down runs, white after it.</summary>
    public WKBasicSprite? GraySprite;

    protected override bool Prepare()
    {
        _sprite = _sprite.IfExists() ?? GetComponent<WKBasicSprite>();
        if (_sprite is null)
            return false;
        _sprite.Type = ImageType.Filled;
        _sprite.FillDirection = FillMethod.Radial360;
        return true;
    }

    protected override void Show(float fill, float seconds)
    {
        _sprite!.FillAmount = fill;
        Tint(Gray);
    }

    protected override void ShowEnd() => Tint(Color.White);

    private void Tint(Color color) => GraySprite.IfExists()?.Color = color;
}
