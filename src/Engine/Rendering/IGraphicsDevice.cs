namespace Engine.Rendering;

/// <summary>What draws: a graphics card, or nothing at all. Main thread only.</summary>
/// <remarks>
/// Textures, meshes and shaders reach the device when they are first drawn, and leave it when nobody refers to them.
/// </remarks>
public interface IGraphicsDevice : IDisposable
{
    /// <summary>The name of the graphics card.</summary>
    string Name { get; }

    /// <summary>The longest side that a texture may have, in pixels.</summary>
    int MaxTextureSize { get; }

    /// <summary>Of the screen, in pixels.</summary>
    int Width { get; }

    /// <summary>Of the screen, in pixels.</summary>
    int Height { get; }

    /// <summary>Follows a change of the window's size, in pixels.</summary>
    void Resize(int width, int height);

    bool Supports(Shader shader);

    bool Supports(RenderTextureFormat format);
}
