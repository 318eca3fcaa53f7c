using System.Runtime.InteropServices;
using Engine.Rendering.Textures;

namespace Client.UI.Texts.Emoji;

/// <summary>The quads of a graphic that draws emoji, in its own space.</summary>
public sealed class EmojiMeshData
{
    private readonly List<Vector3> _vertices = [];
    private readonly List<Vector2> _uvs = [];

    /// <summary>What all of them are drawn with; none while there are no quads.</summary>
    public EmojiSpriteAsset? Atlas { get; private set; }

    public Texture? Texture => Atlas.Exists() ? Atlas.texSource : null;

    public ReadOnlySpan<Vector3> Vertices => CollectionsMarshal.AsSpan(_vertices);

    public ReadOnlySpan<Vector2> Uvs => CollectionsMarshal.AsSpan(_uvs);

    /// <param name="atlas">The one of the quads that are there already.</param>
    /// <param name="corners">Four points.</param>
    /// <param name="uvs">Their places in the atlas.</param>
    /// <param name="placement">Leads from the space of the corners to the graphic's.</param>
    public void AddQuad(EmojiSpriteAsset atlas, ReadOnlySpan<Vector3> corners, ReadOnlySpan<Vector2> uvs, in Matrix4x4 placement)
    {
        if (Atlas is not null && Atlas != atlas)
            throw new ArgumentException("a graphic draws emoji of one atlas only", nameof(atlas));
        Atlas = atlas;
        foreach (Vector3 corner in corners)
            _vertices.Add(Vector3.Transform(corner, placement));
        _uvs.AddRange(uvs);
    }

    /// <summary>Whether both draw the same.</summary>
    public bool Equals(EmojiMeshData other)
        => Atlas == other.Atlas && Vertices.SequenceEqual(other.Vertices) && Uvs.SequenceEqual(other.Uvs);

    public void Clear()
    {
        Atlas = null;
        _vertices.Clear();
        _uvs.Clear();
    }
}
