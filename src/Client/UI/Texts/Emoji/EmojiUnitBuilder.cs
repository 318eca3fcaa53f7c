namespace Client.UI.Texts.Emoji;

/// <summary>Gives each text a graphic of its own for each atlas, below it, so that they move and fade with the text.</summary>
public sealed class EmojiUnitBuilder : EmojiBuilder
{
    private static readonly EmojiGraphicStore Store = new("UnitRenderPool", 10);

    private readonly Dictionary<EmojiText, List<EmojiSpriteGraphic>> _graphics = [];

    public override EmojiRenderType RenderTypeOf => EmojiRenderType.Unit;

    public override void Dispose()
    {
        foreach (List<EmojiSpriteGraphic> graphics in _graphics.Values)
            graphics.ForEach(Destroy);
        _graphics.Clear();
    }

    protected override bool HasMoved(EmojiText text) => false;

    protected override void Rebuild(IReadOnlyCollection<EmojiText> outdated)
    {
        foreach (EmojiText text in outdated)
        {
            if (text.Exists())
                Rebuild(text);
            else
                _graphics.Remove(text);
        }
    }

    protected override EmojiSpriteGraphic GraphicOf(EmojiText text, EmojiSpriteAsset atlas)
    {
        List<EmojiSpriteGraphic> graphics = _graphics[text];
        EmojiSpriteGraphic? free = null;
        foreach (EmojiSpriteGraphic graphic in graphics)
        {
            if (graphic.Draws(atlas))
                return graphic;
            if (graphic.IsFree)
                free = graphic;
        }
        if (free is null)
            graphics.Add(free = Store.Take(text.Transform));
        return free;
    }

    private void Rebuild(EmojiText text)
    {
        if (!_graphics.TryGetValue(text, out List<EmojiSpriteGraphic>? graphics))
        {
            if (text.Layouts.Count == 0)
                return;
            _graphics[text] = graphics = [];
        }
        graphics.RemoveAll(static graphic => !graphic.Exists());
        foreach (EmojiSpriteGraphic graphic in graphics)
            graphic.Begin();
        Draw(text);
        foreach (EmojiSpriteGraphic graphic in graphics)
            graphic.Show();
    }
}
