using Engine.Rendering;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;
using Engine.WKit.Widgets;

namespace Engine.WKit.Panels;

/// <summary>A widget in its place in the drawing order of its panel, as it was drawn last.</summary>
internal sealed class PanelItem
{
    public WKWidget Widget = null!;

    /// <summary>The place in the tree, for widgets of one depth.</summary>
    public int Order;

    /// <summary>As the widget had it then.</summary>
    public int Version;

    /// <summary>As the transform had it then.</summary>
    public int MoveCount;

    /// <summary>How the widget looks when it is seen.</summary>
    public DrawnLook Look;

    public DrawnLook Drawn;

    public int VertexCount, IndexCount;

    /// <summary>The box around the mesh, in the panel's own space.</summary>
    public Rect Bounds;

    /// <summary>None while there is nothing to see.</summary>
    public WKDrawCall? DrawCall;

    public int FirstVertex;

    public Transform Transform => Widget.Transform;

    /// <summary>All of what decides with whom a widget is drawn together; the default value when it isn't seen.</summary>
    internal readonly record struct DrawnLook(Material? Material, Texture? Texture, Texture? AlphaTexture, int Layer);
}
