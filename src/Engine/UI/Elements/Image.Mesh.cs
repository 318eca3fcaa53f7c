/*
 * Hands the shown sprite and fill settings to a SpriteShape that adds the triangles, within a
 * smaller rectangle when the sprite's ratio is kept.
 */
using Engine.Rendering.Textures;

namespace Engine.UI.Elements;

public partial class Image
{
    public override void PopulateMesh(UIMesh mesh)
    {
        mesh.Clear();
        Sprite? sprite = OverrideSprite;
        Rect rect = PixelAdjustedRect;
        // Without borders a sliced image stretches as a whole, so its ratio can be kept too.
        bool isStretched = Type is ImageType.Filled or ImageType.Simple || (Type == ImageType.Sliced && !HasBorder);
        new SpriteShape
        {
            Sprite = sprite,
            Type = Type,
            Color = Color,
            PixelsPerUnit = PixelsPerUnit,
            FillMethod = FillMethod,
            FillOrigin = FillOrigin,
            FillClockwise = FillClockwise,
            FillAmount = FillAmount,
        }.AddTo(mesh, PreserveAspect && isStretched && sprite is not null ? Fitted(rect, sprite.Rect.Size) : rect);
    }

    /// <summary>The largest part of the rectangle with the sprite's ratio of width to height.</summary>
    protected Rect Fitted(Rect rect, Vector2 size)
    {
        if (size.X <= 0f || size.Y <= 0f || rect.Height <= 0f)
            return rect;
        float ratio = size.X / size.Y;
        // A 200 by 100 sprite in a 100 by 100 rectangle becomes 100 by 50; at pivot 0.5 the spare
        // 50 leaves 25 below.
        Vector2 fitted = ratio > rect.Width / rect.Height ? new(rect.Width, rect.Width / ratio) : new(rect.Height * ratio, rect.Height);
        return new(rect.Min + (rect.Size - fitted) * RectTransform.Pivot, fitted);
    }
}
