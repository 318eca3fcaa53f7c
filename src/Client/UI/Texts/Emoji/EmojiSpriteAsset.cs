using Engine.Assets;
using Engine.Rendering.Textures;

namespace Client.UI.Texts.Emoji;

/// <summary>Emoji that share one picture.</summary>
public sealed class EmojiSpriteAsset : DataAsset
{
    public string AssetName = "";

    /// <summary>The number that texts call it by.</summary>
    public int ID;

    public Texture? texSource;
    public List<SpriteInfoGroup> listSpriteGroup = [];
}
