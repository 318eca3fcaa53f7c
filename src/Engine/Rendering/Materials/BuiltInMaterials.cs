namespace Engine.Rendering.Materials;

/// <summary>Materials for things that bring none of their own; made at first use and shared by the running world.</summary>
public sealed class BuiltInMaterials : WorldSystem
{
    private Material? _lit, _sprite, _splitAlphaSprite, _sky, _copy, _quarter, _cameraPicture, _graphic, _splitAlphaGraphic;

    /// <summary>White and lit.</summary>
    public static Material Lit => Get(ref Now._lit, "Engine/Lit");

    /// <summary>The texture as it is, tinted by the vertex colours.</summary>
    public static Material Sprite => Get(ref Now._sprite, "Sprites/Default");

    /// <summary>The same for pictures whose alpha is a texture of its own.</summary>
    public static Material SplitAlphaSprite => Get(ref Now._splitAlphaSprite, "Sprites/Default", "ALPHA_TEXTURE");

    public static Material Sky => Get(ref Now._sky, "Engine/Sky");

    /// <summary>Copies pictures.</summary>
    public static Material Copy => Get(ref Now._copy, "Engine/Copy");

    /// <summary>Copies pictures at a quarter of their size.</summary>
    internal static Material Quarter => Get(ref Now._quarter, "Engine/Quarter");

    /// <summary>Shows what a camera has drawn over nothing on an element of the interface.</summary>
    public static Material CameraPicture => Get(ref Now._cameraPicture, "UI/CameraPicture");

    /// <summary>For elements of the interface.</summary>
    internal static Material Graphic => Get(ref Now._graphic, "UI/Default");

    internal static Material SplitAlphaGraphic => Get(ref Now._splitAlphaGraphic, "UI/Default", "ALPHA_TEXTURE");

    private static BuiltInMaterials Now => World.Current.System<BuiltInMaterials>();

    /// <summary>The material in a field, made anew when there is none.</summary>
    private static Material Get(ref Material? material, string shader, params ReadOnlySpan<string> keywords)
    {
        if (material.Exists())
            return material;
        material = new(Shader.FindOrError(shader));
        foreach (string keyword in keywords)
            material.EnableKeyword(keyword);
        return material;
    }
}
