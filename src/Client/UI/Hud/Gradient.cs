/*
 * Recolours an element's mesh by height, measuring its vertical extent first and blending between
 * the two colours second.
 */
using Engine.UI.Elements;

namespace Client.UI.Hud;

/// <summary>A vertical colour gradient over an element.</summary>
public sealed class Gradient : MeshEffect
{
    private Color32 _topColor = Color32.White;
    private Color32 _bottomColor = new(0, 0, 0);

    [Saved]
    public Color32 topColor { get => _topColor; set => Set(ref _topColor, value); }

    [Saved]
    public Color32 bottomColor { get => _bottomColor; set => Set(ref _bottomColor, value); }

    public override void ModifyMesh(UIMesh mesh)
    {
        if (!IsActive || mesh.VertexCount == 0)
            return;
        // Starts from a real vertex, as 0 could lie outside the mesh and stretch the range.
        float bottom = mesh[0].Position.Y, top = bottom;
        foreach (ref UIVertex vertex in mesh.Vertices)
        {
            bottom = MathF.Min(bottom, vertex.Position.Y);
            top = MathF.Max(top, vertex.Position.Y);
        }
        float height = top - bottom;
        // Replaces the vertex's former colour: between 10 and 30, a vertex at 15 is blended 0.25
        // towards the top. Without height all get the bottom colour, avoiding a division by zero.
        foreach (ref UIVertex vertex in mesh.Vertices)
            vertex.Color = Color32.Lerp(_bottomColor, _topColor, height > 0f ? (vertex.Position.Y - bottom) / height : 0f);
    }
}
