using Engine.Rendering.Textures;

namespace Engine.Rendering.Materials;

/// <summary>The value of one shader property: a number or vector, a texture, or a list of vectors or matrices.</summary>
internal struct PropertyValue
{
    public Vector4 Vector;

    /// <summary>A <see cref="Texture"/>, an array of vectors, an array of matrices, or none.</summary>
    public object? Object;
}
