namespace Engine.Rendering.Textures;

/// <summary>How the pixels of a <see cref="Texture2D"/> are stored.</summary>
public enum TextureFormat
{
    /// <summary>One byte: alpha; the colour reads as white.</summary>
    Alpha8 = 1,

    /// <summary>Three bytes: red, green, blue; alpha reads as full.</summary>
    RGB24 = 3,

    /// <summary>Four bytes: red, green, blue, alpha.</summary>
    RGBA32 = 4,

    /// <summary>Four channels of a byte, in memory the same as <see cref="RGBA32"/>.</summary>
    ARGB32 = 5,

    /// <summary>A packed format on some devices; here the same as <see cref="RGB24"/>.</summary>
    DXT1 = 10,
}
