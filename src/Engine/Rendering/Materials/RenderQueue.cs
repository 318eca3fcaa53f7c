namespace Engine.Rendering.Materials;

/// <summary>When a material is drawn: lower numbers first. From <see cref="FirstTransparent"/> on, far objects come before near ones.</summary>
public static class RenderQueue
{
    public const int Geometry = 2000;
    public const int AlphaTest = 2450;
    public const int FirstTransparent = 2501;
    public const int Transparent = 3000;

    /// <summary>A material's queue number that stands for its shader's own.</summary>
    public const int FromShader = -1;
}
