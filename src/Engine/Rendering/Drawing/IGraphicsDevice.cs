using Engine.Rendering.Materials;
using Engine.Rendering.Textures;

namespace Engine.Rendering.Drawing;

/// <summary>What draws: a graphics card, or nothing at all. Main thread only.</summary>
/// <remarks>
/// Textures, meshes and shaders reach the device when they are first drawn, and leave it when nobody refers to them.
/// Targets are render textures; none stands for the screen. Areas are in pixels from the lower left corner.
/// </remarks>
[NotForScripts]
public interface IGraphicsDevice : IDisposable
{
    /// <summary>The longest side that a texture may have, in pixels.</summary>
    int MaxTextureSize { get; }

    /// <summary>How wide a point may be that is drawn in place of a square, in pixels; 0 where squares do as well.</summary>
    float MaxPointWidth { get; }

    /// <summary>Of the screen, in pixels.</summary>
    int Width { get; }

    /// <summary>Of the screen, in pixels.</summary>
    int Height { get; }

    /// <summary>Follows a change of the window's size, in pixels.</summary>
    void Resize(int width, int height);

    bool Supports(Shader shader);

    bool Supports(RenderTextureFormat format);

    /// <summary>Whether other cores compile how new things are drawn, which are missing from the picture meanwhile.</summary>
    /// <remarks>What the next frame shows counts as known, and what is drawn only once is never missing. Only software renderers need that; for others it stays off.</remarks>
    bool CompilesAside { get; set; }

    /// <summary>How much of it they have done, up to 1.</summary>
    float CompiledShare { get; }

    /// <summary>Whether the last picture lacks something whose shader other cores still put together. The next ones bring it, if it is still shown.</summary>
    bool IsBehind { get; }

    /// <summary>Frees what nobody refers to any more; runs at the start of drawing.</summary>
    void BeginFrame();

    /// <summary>Finishes the screen's picture; runs at the end of drawing.</summary>
    void EndFrame();

    /// <summary>Chooses where to draw. The area may reach beyond the target.</summary>
    void SetTarget(RenderTexture? target, Rect area);

    /// <summary>Wipes the chosen area: its colour unless none is given, its depth and stencil values if wanted.</summary>
    void Clear(Color? color, bool depth);

    /// <summary>Sets what all following draws see in common.</summary>
    void SetFrame(in FrameData frame);

    /// <summary>Sets the placements and bone matrices that the following draws refer to by number.</summary>
    void SetInstances(ReadOnlySpan<InstanceData> instances, ReadOnlySpan<BoneData> bones);

    void Draw(in DrawCommand command);

    /// <summary>Lets the device begin with what it was given so far, because the result is needed soon.</summary>
    void Flush();

    /// <summary>Waits until everything is painted, if the processor does that. A graphics card goes on by itself.</summary>
    void WaitForPainting();

    /// <summary>Copies an area of one target into an area of another, scaled to fit.</summary>
    void Copy(RenderTexture? source, Rect from, RenderTexture? target, Rect to);

    /// <summary>Reads pixels, row by row from the bottom left.</summary>
    void Read(RenderTexture? source, int x, int y, int width, int height, Span<Color32> pixels);
}
