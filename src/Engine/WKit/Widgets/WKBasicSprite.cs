using Engine.Rendering.Textures;
using Engine.Scene.Saving;
using Engine.UI;
using Engine.UI.Elements;

namespace Engine.WKit.Widgets;

/// <summary>Shows a picture that may be stretched, sliced, tiled or filled in part.</summary>
[ForScripts]
public abstract class WKBasicSprite : WKWidget
{
    [Saved]
    public ImageType Type { get; set => Set(ref field, value); }

    /// <summary>How a filled picture grows: from the left, from below, or about a centre from the top on.</summary>
    [Saved]
    public FillMethod FillDirection { get; set => Set(ref field, value); }

    /// <summary>How much of a filled picture is shown, 0 to 1.</summary>
    [Saved]
    public float FillAmount { get; set => Set(ref field, Scalar.Clamp01(value)); } = 1f;

    public override Texture? MainTexture => Picture?.Texture;

    internal override Texture? AlphaTexture => Picture?.AlphaTexture;

    /// <summary>None draws nothing.</summary>
    private protected abstract Sprite? Picture { get; }

    protected override void Fill(UIMesh mesh)
    {
        if (Picture is not { } picture)
            return;
        new SpriteShape
        {
            Sprite = picture,
            Type = Type,
            Color = Color.WithAlpha(1f),
            PixelsPerUnit = 1f,
            FillMethod = FillDirection,
            FillOrigin = FillDirection == FillMethod.Radial360 ? 2 : 0,
            FillClockwise = true,
            FillAmount = FillAmount,
        }.AddTo(mesh, LocalRect);
    }
}
