/*
 * Draws emoji quads from two buffers, one that is shown and one that is being filled. A round goes
 * from Begin through Add for each emoji to Show, which swaps the buffers if they differ and marks
 * what has to be redone. PopulateMesh reads only the shown buffer, so a half-filled picture never
 * reaches the mesh.
 */
using Engine.Rendering.Textures;
using Engine.UI;
using Engine.UI.Elements;

namespace Client.UI.Texts.Emoji;

/// <summary>Draws emoji of one atlas.</summary>
public sealed class EmojiSpriteGraphic : MaskableGraphic
{
    private EmojiMeshData _shown = EmojiMeshDataPool.Get(), _next = EmojiMeshDataPool.Get();

    public override Texture MainTexture => _shown.Texture is { } texture && texture.Exists() ? texture : base.MainTexture;

    /// <summary>Makes a graphic at the place of its parent's pivot, deaf to pointers.</summary>
    public static EmojiSpriteGraphic Create(Transform parent)
    {
        EmojiSpriteGraphic graphic = new GameObject("pre_Sprite") { IsTransient = true }.AddComponent<EmojiSpriteGraphic>();
        graphic.RaycastTarget = false;
        graphic.MoveTo(parent);
        return graphic;
    }

    public void MoveTo(Transform parent)
    {
        Transform.SetParent(parent, keepWorldPlacement: false);
        RectTransform.AnchorMin = RectTransform.AnchorMax = parent is RectTransform rect ? rect.Pivot : new(0.5f);
        RectTransform.AnchoredPosition = Vector2.Zero;
        (GameObject.Layer, GameObject.Tag) = (parent.GameObject.Layer, parent.GameObject.Tag);
    }

    /// <summary>Begins a new picture; what is shown stays until <see cref="Show"/>.</summary>
    public void Begin() => _next.Clear();

    public void Add(EmojiSpriteLayout layout, Transform text)
    {
        // Corners come in the text's space. A graphic right under the text sits at its pivot and
        // takes them as they are; for another parent they go through world space into the
        // graphic's own.
        Matrix4x4 placement = Transform.Parent == text ? Matrix4x4.Identity : text.LocalToWorld * Transform.WorldToLocal;
        _next.AddQuad(layout.Atlas, layout.Positions, layout.UVs, placement);
    }

    /// <summary>Shows the new picture.</summary>
    public void Show()
    {
        if (_next.Equals(_shown))
            return;
        // Compared before the swap, while _shown still holds the old picture; if only quads have
        // changed, the material stays.
        if (_next.Texture != _shown.Texture)
            SetMaterialDirty();
        (_shown, _next) = (_next, _shown);
        SetVerticesDirty();
    }

    public override void PopulateMesh(UIMesh mesh)
    {
        mesh.Clear();
        if (!_shown.Texture.Exists())
            return;
        ReadOnlySpan<Vector3> vertices = _shown.Vertices;
        ReadOnlySpan<Vector2> uvs = _shown.Uvs;
        if (uvs.Length != vertices.Length) // an emoji of the atlas lacks corners
        {
            Log.Error("data error", _shown.Atlas);
            return;
        }
        for (int i = 0; i < vertices.Length; i++)
            mesh.AddVertex(vertices[i], Color, uvs[i]);
        // Four corners give two triangles, 0, 1, 2 and 2, 3, 0 for the first quad; the bound skips
        // an incomplete last one.
        for (int first = 0; first + 3 < vertices.Length; first += 4)
        {
            mesh.AddTriangle(first, first + 1, first + 2);
            mesh.AddTriangle(first + 2, first + 3, first);
        }
    }

    public override void OnCreate()
    {
        base.OnCreate();
        EmojiMemoryDisplay.TrackObject(this);
    }

    public override void OnDestroy()
    {
        EmojiMemoryDisplay.UntrackObject(this);
        // The pool clears both buffers and may hand them to another graphic, so they mustn't be
        // used after this.
        EmojiMeshDataPool.Release(_shown);
        EmojiMeshDataPool.Release(_next);
        base.OnDestroy();
    }
}
