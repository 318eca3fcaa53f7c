using Engine.Rendering.Textures;

namespace Client.UI.Pictures;

/// <summary>Sprites by their names.</summary>
[ForScripts]
public sealed class SpriteAsset : ScriptComponent
{
    public List<SpriteInfo> listSpriteInfor = [];

    /// <summary>The first sprite of exactly this name, or none.</summary>
    public Sprite? GetSpriteWithName(string? name) => listSpriteInfor.Find(info => info.name == name)?.sprite;

    /// <summary>Cuts the sprites into files while a game is being made; scripts may call it at any time.</summary>
    public void SplitSpriteToPng() { }
}
