namespace Client.UI.Texts.Emoji;

/// <summary>Lets all texts of a canvas share their graphics: fewer things to draw, as long as few texts move.</summary>
/// <param name="parent">Gets the graphics.</param>
public sealed class EmojiGroupBuilder(Transform parent) : EmojiBuilder(Store.Value, isBelowTexts: false)
{
    private static readonly PerWorld<EmojiGraphicStore> Store = new(static () => new("GroupRenderPool", 4));

    public override EmojiRenderType RenderTypeOf => EmojiRenderType.Group;

    protected override (Component Owner, Transform Parent) HolderFor(EmojiText text) => (text.Canvas!, parent);
}
