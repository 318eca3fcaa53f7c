using Engine.UI.Layout;

namespace Engine.UI.Immediate;

/// <summary>The styles that are used where none is given.</summary>
public sealed class GuiSkin
{
    public GuiStyle Label { get; set; } = new();

    public GuiStyle Button { get; set; } = new() { Alignment = TextAnchor.MiddleCenter };
}
