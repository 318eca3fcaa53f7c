using Engine.Rendering.Materials;
using Engine.Rendering.Meshes;

namespace Engine.Rendering.Drawing;

/// <summary>One call to the graphics device: a part of a mesh, once or many times, with one pass of a shader.</summary>
public readonly struct DrawCommand
{
    public required Mesh Mesh { get; init; }

    /// <summary>Which part of the mesh.</summary>
    public int Part { get; init; }

    public required Material Material { get; init; }

    /// <summary>Mostly the material's own; a replacement shader reads the material's values too.</summary>
    public required Shader Shader { get; init; }

    public int Pass { get; init; }

    /// <summary>Which of the shader's keywords are on, one bit each in their order.</summary>
    public ulong Keywords { get; init; }

    /// <summary>Values that go before the material's.</summary>
    public PropertySet? Overrides { get; init; }

    public int FirstInstance { get; init; }

    public int InstanceCount { get; init; }

    /// <summary>The lightmap that has to be chosen before; -1: none.</summary>
    public int LightmapIndex { get; init; }

    /// <summary>Keywords that look nearly the same. They are drawn with while other cores compile the wanted ones; none: it is missing meanwhile.</summary>
    public ulong? StandIn { get; init; }

    /// <summary>Whether it comes again in the next frames, so that it may be missing until other cores have compiled its shader.</summary>
    public bool MayWait { get; init; }

    /// <summary>Draws the side that is normally hidden, for mirrored pictures.</summary>
    public bool InvertsCulling { get; init; }
}
