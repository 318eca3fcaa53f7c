using Engine.Rendering.Textures;

namespace Engine.Rendering.Materials;

/// <summary>The value of one shader property: a number or vector, a texture or a matrix.</summary>
internal struct PropertyValue
{
    public Vector4 Vector;

    /// <summary>A <see cref="Texture"/>, a matrix as an array of one, or none.</summary>
    public object? Object;
}
