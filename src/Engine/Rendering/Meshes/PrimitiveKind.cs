namespace Engine.Rendering.Meshes;

/// <summary>Built-in meshes; scripts pass the number.</summary>
public enum PrimitiveKind
{
    /// <summary>Diameter 1.</summary>
    Sphere = 0,

    /// <summary>Height 2, diameter 1.</summary>
    Capsule = 1,

    /// <summary>Height 2, diameter 1.</summary>
    Cylinder = 2,

    /// <summary>Edge 1.</summary>
    Cube = 3,

    /// <summary>10 × 10 units, facing up.</summary>
    Plane = 4,

    /// <summary>1 × 1 unit, facing backwards.</summary>
    Quad = 5,
}
