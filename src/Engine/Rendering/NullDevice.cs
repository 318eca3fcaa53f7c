/*
 * Satisfies the interface without any graphics card: it says yes to every shader and format, and
 * the only state it keeps is a size, which Resize replaces unchecked.
 */
namespace Engine.Rendering;

/// <summary>Draws nothing: for tests and servers.</summary>
public sealed class NullDevice(int width = 1280, int height = 720) : IGraphicsDevice
{
    public string Name => "none";

    public int MaxTextureSize => 16384;

    public int Width { get; private set; } = width;

    public int Height { get; private set; } = height;

    public void Resize(int width, int height) => (Width, Height) = (width, height);

    public bool Supports(Shader shader) => true;

    public bool Supports(RenderTextureFormat format) => true;

    public void Dispose() { }
}
