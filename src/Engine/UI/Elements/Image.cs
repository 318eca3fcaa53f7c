using Engine.Rendering.Materials;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;
using Engine.Scene.Saving;
using Engine.UI.Layout;

namespace Engine.UI.Elements;

/// <summary>Shows a sprite, or a plain area without one.</summary>
[ForScripts]
public partial class Image : MaskableGraphic, ILayoutElement, IRaycastFilter
{
    [Saved]
    public Sprite? Sprite { get => field.IfExists(); set => SetContent(ref field, value); }

    /// <summary>Shown instead of the sprite while it is set; reading gives what is shown.</summary>
    public Sprite? OverrideSprite { get => field.Exists() ? field : Sprite; set => SetContent(ref field, value); }

    [Saved]
    public ImageType Type { get; set => SetShape(ref field, value); }

    /// <summary>Keeps the sprite's ratio of width to height within the rectangle.</summary>
    [Saved]
    public bool PreserveAspect { get; set => SetShape(ref field, value); }

    [Saved]
    public FillMethod FillMethod { get; set => SetShape(ref field, value); } = FillMethod.Radial360;

    /// <summary>Where a filled image begins; see <see cref="UI.Elements.FillMethod"/> for the numbers.</summary>
    [Saved]
    public int FillOrigin { get; set => SetShape(ref field, value); }

    [Saved]
    public bool FillClockwise { get; set => SetShape(ref field, value); } = true;

    /// <summary>How much of a filled image is shown, 0 to 1.</summary>
    [Saved]
    public float FillAmount { get; set => SetShape(ref field, float.IsNaN(value) ? 0f : Scalar.Clamp01(value)); } = 1f;

    /// <summary>Pointers hit only where the sprite's alpha is at least this.</summary>
    [Saved]
    public float AlphaHitTestThreshold { get; set; }

    public bool HasBorder => OverrideSprite is { } sprite && sprite.Border != Vector4.Zero;

    /// <summary>How many pixels of the sprite make one unit of the canvas.</summary>
    public float PixelsPerUnit => (OverrideSprite?.PixelsPerUnit ?? 100f) / (Canvas?.ReferencePixelsPerUnit ?? 100f);

    public override Texture MainTexture => OverrideSprite?.Texture ?? (OwnMaterialTexture ?? Texture2D.White);

    /// <summary>Pictures whose alpha is a texture of its own have a material that reads it.</summary>
    public override Material BaseMaterial => OverrideSprite?.AlphaTexture is null ? DefaultMaterial : SplitAlphaMaterial;

    public virtual float MinWidth => 0f;

    public virtual float PreferredWidth => PreferredSize.X;

    public virtual float FlexibleWidth => -1f;

    public virtual float MinHeight => 0f;

    public virtual float PreferredHeight => PreferredSize.Y;

    public virtual float FlexibleHeight => -1f;

    public virtual int LayoutPriority => 0;

    private Vector2 PreferredSize => OverrideSprite switch
    {
        null => Vector2.Zero,
        { } sprite when Type is ImageType.Sliced or ImageType.Tiled
            => new Vector2(sprite.Border.X + sprite.Border.Z, sprite.Border.Y + sprite.Border.W) / PixelsPerUnit,
        { } sprite => sprite.Rect.Size / PixelsPerUnit,
    };

    public virtual void CalculateLayoutInputHorizontal() { }

    public virtual void CalculateLayoutInputVertical() { }

    public override void SetNativeSize()
    {
        if (OverrideSprite is not { } sprite)
            return;
        RectTransform.AnchorMax = RectTransform.AnchorMin;
        RectTransform.SizeDelta = sprite.Rect.Size / PixelsPerUnit;
        SetAllDirty();
    }

    public virtual bool IsRaycastValid(Vector2 screenPoint, Camera? camera)
    {
        if (AlphaHitTestThreshold is <= 0f or > 1f)
            return AlphaHitTestThreshold <= 0f;
        if (OverrideSprite is not { } sprite)
            return true;
        if (!RectTransform.TryGetLocalPoint(screenPoint, camera, out Vector2 local))
            return false;
        Rect rect = PixelAdjustedRect;
        Vector2 pixel = sprite.Rect.Min + (local - rect.Min) / rect.Size * sprite.Rect.Size;
        if (Vector2.Clamp(pixel, sprite.TextureRect.Min, sprite.TextureRect.Max) != pixel)
            return false; // on a transparent edge that was cut off
        Vector2 uv = pixel / new Vector2(sprite.Texture.Width, sprite.Texture.Height);
        if (sprite.AlphaTexture is { IsReadable: true } alpha)
            return alpha.GetPixelBilinear(uv.X, uv.Y).R >= AlphaHitTestThreshold;
        if (sprite.AlphaTexture is null && sprite.Texture.IsReadable)
            return sprite.Texture.GetPixelBilinear(uv.X, uv.Y).A >= AlphaHitTestThreshold;
        Log.Error($"Using alphaHitTestMinimumThreshold greater than 0 on {GetType().Name} whose sprite texture cannot be read. "
            + "Its pixels were given to the graphics device. Also make sure to disable sprite packing for this sprite.", this);
        return true;
    }

    protected override void UpdateMaterial()
    {
        AlphaTexture = OverrideSprite?.AlphaTexture;
        base.UpdateMaterial();
    }
}
