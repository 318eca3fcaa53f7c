/*
 * Records draw calls instead of painting them. Drawn grows with each Draw until BeginFrame empties
 * it, while Instances holds only what the latest SetInstances brought. So a command's
 * FirstInstance fits Instances only until the next SetInstances.
 */
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;

namespace Engine.Rendering.Drawing;

/// <summary>Draws nothing: for tests and servers.</summary>
public sealed class NullDevice(int width = 1280, int height = 720) : IGraphicsDevice
{
    public int MaxTextureSize => 16384;

    /// <summary>
    /// At the initial 0, DrawList.Begin sets PointScale to 0; above 0 it takes the camera's
    /// PixelsPerUnit, unless there is a replacement.
    /// </summary>
    public float MaxPointWidth { get; set; }

    public int Width { get; private set; } = width;

    public int Height { get; private set; } = height;

    public bool CompilesAside { get; set; }

    public float CompiledShare => 1f;

    /// <summary>
    /// Changes only when set from outside; drawing leaves it alone.
    /// </summary>
    public bool IsBehind { get; set; }

    /// <summary>The draws since the start of the frame, for tests.</summary>
    public List<DrawCommand> Drawn { get; } = [];

    /// <summary>What the last draws referred to, for tests.</summary>
    public List<InstanceData> Instances { get; } = [];

    public void Resize(int width, int height) => (Width, Height) = (width, height);

    public bool Supports(Shader shader) => true;

    public bool Supports(RenderTextureFormat format) => true;

    public void BeginFrame() => Drawn.Clear();

    public void EndFrame() { }

    public void SetTarget(RenderTexture? target, Rect area) { }

    public void Clear(Color? color, bool depth) { }

    public void SetFrame(in FrameData frame) { }

    public void SetInstances(ReadOnlySpan<InstanceData> instances, ReadOnlySpan<BoneData> bones)
    {
        // Copied, since DrawList clears and refills its own list at the next draw; bones are not
        // kept.
        Instances.Clear();
        Instances.AddRange(instances);
    }

    public void Draw(in DrawCommand command) => Drawn.Add(command);

    public void Flush() { }

    public void WaitForPainting() { }

    public void Copy(RenderTexture? source, Rect from, RenderTexture? target, Rect to) { }

    /// <summary>
    /// Zeroes the whole span, whatever width and height say.
    /// </summary>
    public void Read(RenderTexture? source, int x, int y, int width, int height, Span<Color32> pixels) => pixels.Clear();

    public void Dispose() { }
}
