using System.Runtime.InteropServices;
using Engine.Scene.Saving;

namespace Engine.UI.Elements;

/// <summary>Draws a displaced copy in one colour behind the graphic.</summary>
[ForScripts]
public class Shadow : MeshEffect
{
    private static readonly List<UIVertex> Stream = [];

    [Saved]
    public Color EffectColor { get; set => Set(ref field, value); } = new(0f, 0f, 0f, 0.5f);

    /// <summary>In units of the graphic.</summary>
    [Saved]
    public Vector2 EffectDistance { get; set => Set(ref field, value); } = new(1f, -1f);

    /// <summary>Whether the copy is as transparent as the graphic.</summary>
    [Saved]
    public bool UseGraphicAlpha { get; set => Set(ref field, value); } = true;

    public override void ModifyMesh(UIMesh mesh)
    {
        if (!IsActive || mesh.IndexCount * 2 > UIMesh.MostVertices) // no room for a single copy
            return;
        mesh.CopyTriangles(Stream);
        AddCopies(Stream);
        mesh.Clear();
        mesh.AddTriangles(Stream);
        Stream.Clear();
        Stream.GiveBackRoom();
    }

    private protected virtual void AddCopies(List<UIVertex> vertices)
        => ApplyShadow(vertices, EffectColor, 0, vertices.Count, EffectDistance.X, EffectDistance.Y);

    /// <summary>Turns a range of vertices into a displaced copy in one colour and appends the range itself to the end.</summary>
    /// <remarks>Calls that each begin where the last one ended stack their copies below the graphic.</remarks>
    /// <param name="end">The first vertex after the range.</param>
    /// <returns>False, with nothing changed, when the copy would go beyond <see cref="UIMesh.MostVertices"/>.</returns>
    protected bool ApplyShadow(List<UIVertex> vertices, Color32 color, int start, int end, float x, float y)
    {
        if (vertices.Count + end - start > UIMesh.MostVertices)
            return false;
        vertices.EnsureCapacity(vertices.Count + end - start);
        for (int i = start; i < end; i++)
            vertices.Add(vertices[i]);
        foreach (ref UIVertex vertex in CollectionsMarshal.AsSpan(vertices)[start..end])
        {
            vertex.Position += new Vector3(x, y, 0f);
            vertex.Color = UseGraphicAlpha ? color with { A = (byte)(vertex.Color.A * color.A / 255) } : color;
        }
        return true;
    }
}
