using Engine.Rendering.Drawing;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;
using Engine.Scene.Saving;

namespace Engine.Rendering.Renderers;

/// <summary>Draws a <see cref="Rendering.Textures.Sprite"/> as a flat picture in the scene.</summary>
[ForScripts]
public sealed class SpriteRenderer : Renderer
{
    private static readonly int AlphaTex = Shader.PropertyToId("_AlphaTex");

    private readonly PropertySet _values = new();

    [Saved]
    public Sprite? Sprite { get; set; }

    [Saved]
    public Color Color { get; set; } = Color.White;

    [Saved]
    public bool FlipX { get; set; }

    [Saved]
    public bool FlipY { get; set; }

    public override Bounds Bounds => (Sprite.Exists() ? Sprite.Bounds : default).Transform(Transform.LocalToWorld);

    protected internal override void Draw(DrawList list)
    {
        if (!Sprite.Exists())
            return;
        _values.SetTexture(Rendering.Materials.Material.MainTextureId, Sprite.Texture);
        _values.SetTexture(AlphaTex, Sprite.AlphaTexture);
        _values.SetVector(Rendering.Materials.Material.ColorId, Color);
        list.Add(new()
        {
            Mesh = Sprite.Mesh,
            Material = SharedMaterial ?? (Sprite.AlphaTexture is null ? BuiltInMaterials.Sprite : BuiltInMaterials.SplitAlphaSprite),
            Matrix = Matrix4x4.CreateScale(FlipX ? -1f : 1f, FlipY ? -1f : 1f, 1f) * Transform.LocalToWorld,
            Overrides = _values,
            SortingOrder = SortingOrder,
            Renderer = this,
        });
    }
}
