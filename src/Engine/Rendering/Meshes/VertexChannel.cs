namespace Engine.Rendering.Meshes;

/// <summary>What vertices can carry; the number is the attribute's place in the shaders.</summary>
internal enum VertexChannel
{
    Position,
    Normal,
    Tangent,
    Color,
    TexCoord0,
    TexCoord1,
    TexCoord2,
    TexCoord3,
    Bones,
    Count,
}
