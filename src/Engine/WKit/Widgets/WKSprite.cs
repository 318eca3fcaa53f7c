/*
 * Finds an atlas picture by name for the base class, which builds the mesh from it.
 */
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;
using Engine.Scene.Saving;

namespace Engine.WKit.Widgets;

/// <summary>Shows a picture of an atlas.</summary>
[ForScripts]
public sealed class WKSprite : WKBasicSprite
{
    [Saved]
    public WKAtlas? Atlas { get => field.IfExists(); set => Set(ref field, value); }

    /// <summary>A name that the atlas hasn't got shows nothing.</summary>
    [Saved]
    public string SpriteName { get; set => Set(ref field, value ?? ""); } = "";

    public override Material? Material
    {
        // The widget's own material wins, then the atlas's; null leaves the choice to
        // RefreshShape.
        get => base.Material ?? (Atlas is { } atlas && atlas.Material.Exists() ? atlas.Material : null);
        set => base.Material = value;
    }

    /// <summary>
    /// Searched by name on each read; null without a texture.
    /// </summary>
    private protected override Sprite? Picture => Atlas is { Texture: { } texture } atlas ? atlas.Find(SpriteName)?.In(texture) : null;
}
