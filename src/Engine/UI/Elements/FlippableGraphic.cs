using Engine.Scene.Saving;

namespace Engine.UI.Elements;

/// <summary>Shows the graphic on the same object mirrored.</summary>
[ForScripts]
public sealed class FlippableGraphic : MeshEffect
{
    /// <summary>Changes left and right.</summary>
    [Saved]
    public bool Horizontal { get; set => Set(ref field, value); }

    /// <summary>Changes top and bottom.</summary>
    [Saved]
    public bool Vertical { get; set => Set(ref field, value); }

    public override void ModifyMesh(UIMesh mesh)
    {
        if (!IsActive)
            return;
        Vector2 sum = RectTransform.Rect.Center * 2f; // a place and its mirror image add up to this
        foreach (ref UIVertex vertex in mesh.Vertices)
        {
            Vector3 position = vertex.Position;
            vertex.Position = new(Horizontal ? sum.X - position.X : position.X, Vertical ? sum.Y - position.Y : position.Y, position.Z);
        }
    }
}
