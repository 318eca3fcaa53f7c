using Engine.Rendering.Textures;
using Engine.UI.Elements;

namespace Client.UI.Pictures;

/// <summary>An image that draws only what lies within its sprite's outline, and so spares the transparent rest.</summary>
[Unread("m_Type")]
public sealed class MeshImage : Image
{
    public Sprite? sprite { get => Sprite; set => Sprite = value; }

    public Sprite? overrideSprite { get => OverrideSprite; set => OverrideSprite = value; }

    public bool preserveAspect { get => PreserveAspect; set => PreserveAspect = value; }

    public float alphaHitTestMinimumThreshold { get => AlphaHitTestThreshold; set => AlphaHitTestThreshold = value; }

    public override void PopulateMesh(UIMesh mesh)
    {
        if (OverrideSprite is not { } shown)
        {
            base.PopulateMesh(mesh);
            return;
        }
        mesh.Clear();
        Vector2 size = shown.Rect.Size;
        Rect drawn = PreserveAspect ? Fitted(PixelAdjustedRect, size) : PixelAdjustedRect;
        Color32 color = Color;
        for (int i = 0; i < shown.Vertices.Length; i++)
        {
            Vector2 uv = shown.Vertices[i] * shown.PixelsPerUnit / size + shown.Pivot; // an outline is given in units around the pivot
            uv = Vector2.Clamp(uv, Vector2.Zero, Vector2.One);
            mesh.AddVertex(new(drawn.Min + drawn.Size * uv, 0f), color, shown.TexCoords[i]);
        }
        for (int i = 0; i < shown.Triangles.Length - 2; i += 3)
            mesh.AddTriangle(shown.Triangles[i], shown.Triangles[i + 1], shown.Triangles[i + 2]);
    }
}
