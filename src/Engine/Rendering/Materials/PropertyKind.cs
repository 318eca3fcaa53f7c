namespace Engine.Rendering.Materials;

/// <summary>What a shader property holds.</summary>
public enum PropertyKind
{
    Float,
    Vector,
    Texture,
    Matrix,
}
