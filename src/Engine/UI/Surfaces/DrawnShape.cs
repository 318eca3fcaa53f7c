using Engine.UI.Elements;

namespace Engine.UI.Surfaces;

/// <summary>What an interface element shows. The surface that it lies on draws it anew when the version has changed.</summary>
internal sealed class DrawnShape
{
    /// <summary>The triangles, in the element's own space.</summary>
    public UIMesh Mesh { get; } = new();

    /// <summary>The box around the triangles.</summary>
    public Rect Bounds { get; private set; }

    /// <summary>What the mesh's colours are multiplied with.</summary>
    public Color Tint { get; set => Set(ref field, value); } = Color.White;

    /// <summary>Without the layer, which is that of the object.</summary>
    public DrawnLook Look { get; set => Set(ref field, value); }

    /// <summary>Whether the mesh is moved so that its pixels meet those of the screen, as far as it is neither turned nor scaled.</summary>
    public bool StandsOnWholePixels { get; set; }

    /// <summary>Changes with everything that is drawn.</summary>
    public int Version { get; private set; }

    /// <summary>Changes with the mesh.</summary>
    public int MeshVersion { get; private set; }

    /// <summary>Takes note of a mesh that has been built anew.</summary>
    public void NoteNewMesh()
    {
        Mesh.GiveBackRoom();
        Bounds = Mesh.Bounds;
        Version++;
        MeshVersion++;
    }

    private void Set<T>(ref T field, T value)
    {
        if (Fields.Change(ref field, value))
            Version++;
    }
}
