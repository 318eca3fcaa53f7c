using Engine.Rendering.Textures;

namespace Engine.UI.Controls;

/// <summary>One choice of a dropdown.</summary>
[ForScripts]
public sealed class DropdownOption
{
    public string Text = "";
    public Sprite? Image;

    public DropdownOption() { }

    public DropdownOption(string text, Sprite? image = null) => (Text, Image) = (text, image);
}
