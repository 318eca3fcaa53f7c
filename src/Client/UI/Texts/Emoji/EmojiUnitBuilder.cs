namespace Client.UI.Texts.Emoji;

/// <summary>Gives each text graphics of its own, below it, so that they move and fade with the text.</summary>
public sealed class EmojiUnitBuilder() : EmojiBuilder(Store.Value, isBelowTexts: true)
{
    private static readonly PerWorld<EmojiGraphicStore> Store = new(static () => new("UnitRenderPool", 10));

    public override EmojiRenderType RenderTypeOf => EmojiRenderType.Unit;

    protected override (Component Owner, Transform Parent) HolderFor(EmojiText text) => (text, text.Transform);
}
