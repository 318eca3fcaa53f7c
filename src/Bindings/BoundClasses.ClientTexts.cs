using Client.UI.Texts;
using Client.UI.Texts.Effects;
using Client.UI.Texts.Emoji;
using Client.UI.Texts.Inline;

namespace Bindings;

[Bind(typeof(CircleOutline))]
[Bind(typeof(CustomFont))]
[Bind(typeof(EmojiManager))]
[Bind(typeof(EmojiSpriteAsset), Only = "AssetName ID texSource")]
[Bind(typeof(EmojiText))]
[Bind(typeof(HrefClickEvent))]
[Bind(typeof(InlineText))]
[Bind(typeof(ModifiedShadow))]
public sealed partial class BoundClasses;
