using Engine.Rendering.Drawing;
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;
using Engine.Rendering.Textures;
using Engine.UI.Surfaces;

namespace Engine.WKit.Panels;

/// <summary>What a panel draws in one go. Panels take them from a common store and give them back.</summary>
/// <remarks>Panels change their draw calls whenever a widget comes or goes, so used ones are kept instead of being made anew.</remarks>
public sealed class WKDrawCall : Renderer
{
    private static readonly int AlphaTex = Shader.PropertyToId("_AlphaTex");
    private static readonly int IsClipped = Shader.PropertyToId("_IsClipped");
    private static readonly int ClipRect = Shader.PropertyToId("_ClipRect");
    private static readonly int ClipSharpness = Shader.PropertyToId("_ClipSharpness");
    private static readonly int MaskTex = Shader.PropertyToId("_MaskTex");
    private static readonly int MaskRect = Shader.PropertyToId("_MaskRect");

    private readonly PropertySet _properties = new();
    private readonly MaterialVariant _masked = new("TEXTURE_MASK"); // cut off by a texture
    private Matrix4x4 _toWorld = Matrix4x4.Identity;
    private int _queue;
    private DrawValues _values;

    public override Bounds Bounds => new Bounds(new(Batch.Area.Center, 0f), new(Batch.Area.Size, 0f)).Transform(_toWorld);

    private static List<WKDrawCall> Inactive => WKitSystem.Current.Inactive;

    internal SurfaceBatch Batch { get; } = new("panel");

    /// <summary>A draw call with nothing in it yet, out of the store if it has one.</summary>
    public static WKDrawCall Take(string name)
    {
        while (Inactive.Count > 0)
        {
            WKDrawCall kept = Inactive[^1];
            Inactive.RemoveAt(Inactive.Count - 1);
            if (!kept.Exists())
                continue;
            kept.Name = name;
            kept.GameObject.SetActive(true);
            return kept;
        }
        return new GameObject(name) { SurvivesSceneLoads = true }.AddComponent<WKDrawCall>();
    }

    /// <summary>Puts this draw call back into the store.</summary>
    public void GiveBack()
    {
        if (!this.Exists() || Inactive.Contains(this))
            return;
        Batch.Clear();
        GameObject.SetActive(false);
        Inactive.Add(this);
    }

    /// <summary>Destroys the stored draw calls but for some.</summary>
    public static void ReleaseInactive(int keep)
    {
        keep = Math.Max(keep, 0);
        for (int i = Inactive.Count - 1; i >= keep; i--)
        {
            if (Inactive[i].Exists())
                Inactive[i].GameObject.Destroy();
            Inactive.RemoveAt(i);
        }
    }

    public override void OnDestroy()
    {
        Batch.Dispose();
        _masked.Destroy();
    }

    /// <summary>Gets ready to be drawn where its panel stands now.</summary>
    /// <param name="rank">The place among the draw calls of all panels.</param>
    internal void Prepare(WKPanel panel, in ClipEdges clip, int rank)
    {
        DrawnLook look = Batch.Look;
        GameObject.Layer = look.Layer;
        _toWorld = panel.Transform.LocalToWorld;
        _queue = RenderQueue.Transparent + rank;
        DrawValues values = new(look, clip, panel.Clipping == WKClipping.TextureMask ? panel.ClipTexture : null, panel.LocalRect);
        if (values == _values)
            return;
        _values = values;
        _properties.SetTexture(Material.MainTextureId, look.Texture);
        _properties.SetTexture(AlphaTex, look.AlphaTexture);
        _properties.SetFloat(IsClipped, clip == ClipEdges.None ? 0f : 1f);
        _properties.SetVector(ClipRect, new(clip.Rect.Min, clip.Rect.XMax, clip.Rect.YMax));
        _properties.SetVector(ClipSharpness, Vector4.One / Vector4.Max(clip.Softness, new(1e-6f)));
        _properties.SetTexture(MaskTex, values.Mask);
        _properties.SetVector(MaskRect, new(values.MaskRect.Min, values.MaskRect.XMax, values.MaskRect.YMax));
    }

    protected internal override void Draw(DrawList list)
    {
        if (Batch.IsEmpty)
            return;
        list.Add(new()
        {
            Mesh = Batch.Mesh,
            Material = _values.Mask is null ? Batch.Look.Material! : _masked.Of(Batch.Look.Material!),
            Matrix = _toWorld,
            Overrides = _properties,
            Queue = _queue,
            SortPoint = _toWorld.Translation,
        });
    }

    private readonly record struct DrawValues(DrawnLook Look, ClipEdges Clip, Texture? Mask, Rect MaskRect);
}
