namespace Engine.Rendering.Materials;

/// <summary>Which side of the triangles isn't drawn.</summary>
public enum CullMode
{
    Off = 0,
    Front = 1,
    Back = 2,
}
