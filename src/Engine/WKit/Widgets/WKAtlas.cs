using Engine.Rendering.Materials;
using Engine.Rendering.Textures;
using Engine.Scene.Saving;

namespace Engine.WKit.Widgets;

/// <summary>Named pictures in one texture, for sprites that are drawn together. It stands on a template, which is loaded like other assets.</summary>
[ForScripts]
public sealed class WKAtlas : ScriptComponent
{
    public List<AtlasSprite> Sprites = [];

    /// <summary>What the sprites are drawn with; none: the toolkit's own.</summary>
    public Material? Material;

    /// <summary>The texture, or that of the material.</summary>
    [Saved]
    public Texture2D? Texture
    {
        get => field.Exists() ? field : Material.Exists() ? Material.MainTexture as Texture2D : null;
        set;
    }

    /// <summary>The sprite of an exact name; none when it is missing.</summary>
    public AtlasSprite? Find(string name) => Sprites.Find(sprite => sprite.Name == name);
}
