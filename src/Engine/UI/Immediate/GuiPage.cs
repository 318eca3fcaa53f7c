using Engine.Rendering.Materials;
using Engine.Rendering.Meshes;
using Engine.Rendering.Textures;
using Engine.UI.Elements;

namespace Engine.UI.Immediate;

/// <summary>What is drawn with one texture in a row.</summary>
internal sealed class GuiPage
{
    public UIMesh Triangles { get; } = new();

    public Mesh Mesh { get; } = new() { Name = "immediate interface" };

    public PropertySet Properties { get; } = new();

    public Texture Texture { get; set; } = null!;
}
