using Engine.UI.Canvases;

namespace Client.UI.Texts.Emoji;

/// <summary>Draws the emoji of all texts of a canvas with one graphic for each atlas: fewer things to draw, as long as few texts move.</summary>
/// <param name="parent">Gets the graphics.</param>
public sealed class EmojiGroupBuilder(Transform parent) : EmojiBuilder
{
    private static readonly EmojiGraphicStore Store = new("GroupRenderPool", 4);

    private readonly Dictionary<(Canvas, EmojiSpriteAsset), EmojiSpriteGraphic> _graphics = [];
    private readonly Dictionary<EmojiText, Matrix4x4> _places = []; // where the texts were drawn last

    public override EmojiRenderType RenderTypeOf => EmojiRenderType.Group;

    public override void Dispose()
    {
        foreach (EmojiSpriteGraphic graphic in _graphics.Values)
            Destroy(graphic);
        _graphics.Clear();
    }

    protected override bool HasMoved(EmojiText text)
        => text.Exists() && _places.TryGetValue(text, out Matrix4x4 place) && place != text.Transform.LocalToWorld;

    protected override void Rebuild(IReadOnlyCollection<EmojiText> outdated)
    {
        foreach (((Canvas Canvas, EmojiSpriteAsset) key, EmojiSpriteGraphic graphic) in _graphics)
        {
            if (graphic.Exists() && key.Canvas.Exists())
            {
                graphic.Begin();
                continue;
            }
            Destroy(graphic);
            _graphics.Remove(key);
        }
        _places.Clear();
        foreach (EmojiText text in Texts)
        {
            if (!text.Exists())
                continue;
            _places[text] = text.Transform.LocalToWorld;
            Draw(text);
        }
        foreach (EmojiSpriteGraphic graphic in _graphics.Values)
            graphic.Show();
    }

    protected override EmojiSpriteGraphic GraphicOf(EmojiText text, EmojiSpriteAsset atlas)
    {
        if (!_graphics.TryGetValue((text.Canvas!, atlas), out EmojiSpriteGraphic? graphic))
            _graphics[(text.Canvas!, atlas)] = graphic = Store.Take(parent);
        return graphic;
    }
}
