using Engine.Rendering.Textures;

namespace Client.UI.Pictures;

/// <summary>A sprite with the name that others find it by.</summary>
[ForScripts]
public sealed class SpriteInfo
{
    public int ID;
    public string name = "";
    public Sprite? sprite;
}
