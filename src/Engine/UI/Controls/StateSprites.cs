using Engine.Rendering.Textures;

namespace Engine.UI.Controls;

/// <summary>What a control's image shows in each state; none: its own sprite.</summary>
[ForScripts]
public sealed class StateSprites
{
    public Sprite? Highlighted;
    public Sprite? Pressed;
    public Sprite? Disabled;
}
