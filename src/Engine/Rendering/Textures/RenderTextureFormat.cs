namespace Engine.Rendering.Textures;

/// <summary>How the pixels of a <see cref="RenderTexture"/> are stored.</summary>
public enum RenderTextureFormat
{
    /// <summary>Four channels of a byte.</summary>
    ARGB32 = 0,

    /// <summary>Depth alone, readable as red.</summary>
    Depth = 1,

    /// <summary>Four half floats: values above 1 stay.</summary>
    ARGBHalf = 2,

    RGB565 = 4,

    /// <summary>What suits the device best.</summary>
    Default = 7,

    /// <summary>One byte: red.</summary>
    R8 = 16,
}
