using Engine.Rendering.Textures;

namespace Engine.Rendering.Effects;

/// <summary>An image effect that ends with a pass which changes each pixel by itself, and can share that with others.</summary>
/// <remarks>The shader file "step" says how such passes are written.</remarks>
public abstract class StepEffect(string path) : ImageEffect(path)
{
    /// <summary>Whether it looks at more of the picture than the pixel that it changes.</summary>
    [NotForScripts]
    public virtual bool ReadsPicture => false;

    /// <summary>Sets the values of the material and says which pass to draw.</summary>
    /// <param name="small">
    /// The picture at a quarter of its width and height, if <see cref="ReadsPicture"/>. What is drawn into it stays until
    /// the pass has run.
    /// </param>
    internal abstract int Prepare(RenderTexture? small);
}
