using Engine.Assets;
using Engine.Rendering.Textures;

namespace Client.UI.Texts.Emoji;

/// <summary>Emoji that share one picture.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class EmojiSpriteAsset : DataAsset
{
    [ForScripts]
    public string AssetName = "";

    /// <summary>The number that texts call it by.</summary>
    [ForScripts]
    public int ID;

    [ForScripts]
    public Texture? texSource;

    public List<SpriteInfoGroup> listSpriteGroup = [];
}
