/*
 * Draws a texture, or part of it, as one quad: setters mark what is stale, and the base class's
 * rebuild then calls PopulateMesh and reads MainTexture.
 */
using Engine.Rendering.Textures;
using Engine.Scene.Saving;

namespace Engine.UI.Elements;

/// <summary>Shows a texture, or a part of it.</summary>
[ForScripts]
public class RawImage : MaskableGraphic
{
    [Saved]
    public Texture? Texture
    {
        get => field.IfExists();
        set
        {
            if (!Fields.Change(ref field, value))
                return;
            SetVerticesDirty();
            SetMaterialDirty();
        }
    }

    /// <summary>The part that is shown, in fractions of the texture.</summary>
    [Saved]
    public Rect TexCoords { get; set => SetShape(ref field, value); } = new(0f, 0f, 1f, 1f);

    public override Texture MainTexture => Texture ?? OwnMaterialTexture ?? Texture2D.White;

    public override void SetNativeSize()
    {
        if (Texture is not { } texture)
            return;
        // With both anchors on one point, SizeDelta is the size itself.
        RectTransform.AnchorMax = RectTransform.AnchorMin;
        // Showing half the width of a 256 by 128 texture gives 128 by 128.
        RectTransform.SizeDelta = new Vector2(texture.Width, texture.Height) * TexCoords.Size;
    }

    public override void PopulateMesh(UIMesh mesh)
    {
        mesh.Clear();
        mesh.AddRect(PixelAdjustedRect, TexCoords, Color);
    }
}
