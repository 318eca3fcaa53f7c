namespace Engine.Rendering.Materials;

/// <summary>Materials for things that bring none of their own; made at first use and shared.</summary>
public static class BuiltInMaterials
{
    private static Material? _lit, _sprite, _splitAlphaSprite, _sky, _copy, _cameraPicture;

    /// <summary>White and lit.</summary>
    public static Material Lit => Get(ref _lit, "Engine/Lit");

    /// <summary>The texture as it is, tinted by the vertex colours.</summary>
    public static Material Sprite => Get(ref _sprite, "Sprites/Default");

    /// <summary>The same for pictures whose alpha is a texture of its own.</summary>
    public static Material SplitAlphaSprite => Get(ref _splitAlphaSprite, "Sprites/Default", "ALPHA_TEXTURE");

    public static Material Sky => Get(ref _sky, "Engine/Sky");

    /// <summary>Copies pictures.</summary>
    public static Material Copy => Get(ref _copy, "Engine/Copy");

    /// <summary>Shows what a camera has drawn over nothing on an element of the interface.</summary>
    public static Material CameraPicture => Get(ref _cameraPicture, "UI/CameraPicture");

    /// <summary>The material in a field, made anew when there is none.</summary>
    internal static Material Get(ref Material? material, string shader, params ReadOnlySpan<string> keywords)
    {
        if (material.Exists())
            return material;
        material = new(Shader.FindOrError(shader));
        foreach (string keyword in keywords)
            material.EnableKeyword(keyword);
        return material;
    }
}
