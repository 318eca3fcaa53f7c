using Engine.Rendering.Textures;
using Engine.Scene.Saving;

namespace Engine.WKit.Widgets;

/// <summary>Shows a sprite that stands for itself.</summary>
[ForScripts]
public sealed class WKSprite2D : WKBasicSprite
{
    [Saved]
    public Sprite? Sprite { get => field.IfExists(); set => Set(ref field, value); }

    private protected override Sprite? Picture => Sprite;
}
