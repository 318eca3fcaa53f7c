using Engine.UI.Elements;

namespace Client.UI.Hud;

/// <summary>Shows a cool-down on the image of its object.</summary>
public sealed class EUICoolDownComponent : CoolDownDisplay
{
    private Image? _image;

    /// <summary>Lies over the picture: black while the cool-down runs, white after it.</summary>
    public Image? GraySprite;

    /// <summary>Shows the seconds.</summary>
    public Text? DescLabel;

    protected override bool Prepare()
    {
        _image = _image.IfExists() ?? GetComponent<Image>();
        if (_image is null)
            return false;
        _image.Type = ImageType.Filled;
        return true;
    }

    protected override void Show(float fill, float seconds)
    {
        _image!.FillAmount = fill;
        SecondsText.Show(DescLabel, seconds, IsForward ? MathF.Ceiling(seconds) : MathF.Round(seconds));
        Tint(Color.Black);
    }

    protected override void ShowEnd()
    {
        SecondsText.Clear(DescLabel);
        Tint(Color.White);
    }

    private void Tint(Color color) => GraySprite.IfExists()?.Color = color;
}
