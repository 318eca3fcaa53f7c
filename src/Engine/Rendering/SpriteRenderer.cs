namespace Engine.Rendering;

/// <summary>Draws a <see cref="Rendering.Sprite"/> as a flat picture in the scene.</summary>
public sealed class SpriteRenderer : Renderer
{
    [Saved]
    public Sprite? Sprite { get; set; }

    [Saved]
    public Color Color { get; set; } = Color.White;

    [Saved]
    public bool FlipX { get; set; }

    [Saved]
    public bool FlipY { get; set; }

    public override Bounds Bounds => (Sprite.Exists() ? Sprite.Bounds : default).Transform(Transform.LocalToWorld);
}
