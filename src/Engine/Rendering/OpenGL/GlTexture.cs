/*
 * Holds the id of a texture on the card and remembers which sampling settings and storage it was
 * last given, so that unchanged ones aren't sent again. The device binds the texture first, then
 * calls UpdateSampling, and compares Storage to decide between replacing rows and allocating anew.
 */
using Engine.Rendering.Textures;
using Silk.NET.OpenGL;
using Texture = Engine.Rendering.Textures.Texture;

namespace Engine.Rendering.OpenGL;

/// <summary>A texture on the graphics card.</summary>
internal class GlTexture(OpenGLDevice device, uint id) : GlObject(device)
{
    /// <summary>
    /// With -1 the first call doesn't match a version counted from zero, and so sends the settings.
    /// </summary>
    private int _samplingVersion = -1;
    private bool _comparesDepth;

    /// <summary>Size and bytes a pixel of what the card holds.</summary>
    public (int Width, int Height, int BytesPerPixel) Storage;

    public uint Id => id;

    /// <summary>Makes wrap and filter what the texture says. The texture is bound.</summary>
    public void UpdateSampling(GL gl, Texture texture, bool hasMipmaps, bool comparesDepth)
    {
        const TextureTarget target = TextureTarget.Texture2D;
        // The same depth texture can be read plainly by one shader and through a shadow sampler by
        // another, so the comparison mode counts as well as the version.
        if (_samplingVersion == texture.SamplingVersion && _comparesDepth == comparesDepth)
            return;
        _samplingVersion = texture.SamplingVersion;
        _comparesDepth = comparesDepth;
        gl.TexParameter(target, TextureParameterName.TextureCompareMode, (int)(comparesDepth ? GLEnum.CompareRefToTexture : GLEnum.None));
        int wrap = (int)(texture.Wrap switch
        {
            TextureWrap.Clamp => TextureWrapMode.ClampToEdge,
            TextureWrap.Mirror => TextureWrapMode.MirroredRepeat,
            _ => TextureWrapMode.Repeat,
        });
        gl.TexParameter(target, TextureParameterName.TextureWrapS, wrap);
        gl.TexParameter(target, TextureParameterName.TextureWrapT, wrap);
        bool isPoint = texture.Filter == TextureFilter.Point;
        gl.TexParameter(target, TextureParameterName.TextureMagFilter, (int)(isPoint ? TextureMagFilter.Nearest : TextureMagFilter.Linear));
        // Without mipmaps the filter must not name any: OpenGL treats a texture with missing
        // levels as incomplete, and it would read as black.
        gl.TexParameter(target, TextureParameterName.TextureMinFilter, (int)((hasMipmaps, texture.Filter) switch
        {
            (false, TextureFilter.Point) => TextureMinFilter.Nearest,
            (false, _) => TextureMinFilter.Linear,
            (true, TextureFilter.Point) => TextureMinFilter.NearestMipmapNearest,
            (true, TextureFilter.Bilinear) => TextureMinFilter.LinearMipmapNearest,
            (true, _) => TextureMinFilter.LinearMipmapLinear,
        }));
        if (Device.HasAnisotropy)
            gl.TexParameter(target, (TextureParameterName)GLEnum.TextureMaxAnisotropy, (float)texture.Anisotropy);
    }

    public override void Delete(GL gl) => gl.DeleteTexture(id);
}
