using Engine.Rendering.Textures;

namespace Engine.Rendering.Effects;

/// <summary>An image effect that ends with a pass which changes each pixel by itself, and can share that with others.</summary>
/// <remarks>The shader file "step" says how such passes are written.</remarks>
public abstract class StepEffect(string path) : ImageEffect(path)
{
    /// <summary>How much smaller the copy of the picture is that it looks at, 2 or 4; 0: it only sees the pixel that it changes.</summary>
    protected internal virtual int Shrinking => 0;

    /// <summary>Sets the values of the material and says which pass to draw.</summary>
    /// <param name="small">That copy, if there is <see cref="Shrinking"/>. What is drawn into it stays until the pass has run.</param>
    protected internal abstract int Prepare(RenderTexture? small);
}
