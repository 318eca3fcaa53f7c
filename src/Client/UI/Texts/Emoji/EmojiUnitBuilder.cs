namespace Client.UI.Texts.Emoji;

/// <summary>Gives each text graphics of its own, below it, so that they move and fade with the text.</summary>
public sealed class EmojiUnitBuilder() : EmojiBuilder(World.Current.System<Pool>().Graphics, isBelowTexts: true)
{
    public override EmojiRenderType RenderTypeOf => EmojiRenderType.Unit;

    protected override (Component Owner, Transform Parent) HolderFor(EmojiText text) => (text, text.Transform);

    private sealed class Pool : WorldSystem
    {
        public readonly EmojiGraphicStore Graphics = new("UnitRenderPool", 10);
    }
}
