/*
 * Keeps a render texture drawable: a colour or depth texture with its framebuffer and, if several
 * samples are asked for, a second framebuffer whose multisampled colour buffer takes the drawing.
 * Create makes the GL objects and puts the caller's framebuffer bindings back. Draws go to
 * DrawFramebuffer, and whoever draws sets IsOutdated. Before the texture is read, Finish must run,
 * as it copies the samples into the plain texture; without a multisampled buffer it has nothing to
 * do.
 */
using Engine.Rendering.Textures;
using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>A render texture on the graphics card, with what is needed to draw into it.</summary>
internal sealed class GlTarget : GlTexture
{
    /// <summary>
    /// Zero in _depth, _smoothFramebuffer or _smoothColor means that the target has none of its
    /// own. A borrowed depth texture leaves _depth at zero too, so Delete doesn't touch what
    /// belongs to another target.
    /// </summary>
    private readonly uint _framebuffer, _depth, _smoothFramebuffer, _smoothColor;
    private readonly Vector2 _size;

    private GlTarget(OpenGLDevice device, uint texture, uint framebuffer, uint depth, uint smoothFramebuffer, uint smoothColor, Vector2 size)
        : base(device, texture)
        => (_framebuffer, _depth, _smoothFramebuffer, _smoothColor, _size) = (framebuffer, depth, smoothFramebuffer, smoothColor, size);

    /// <summary>Where to draw: a multisampled buffer if the texture asks for smooth edges.</summary>
    public uint DrawFramebuffer => _smoothFramebuffer != 0 ? _smoothFramebuffer : _framebuffer;

    /// <summary>Set by drawing, cleared once the samples have been resolved.</summary>
    public bool IsOutdated { get; set; }

    /// <summary>How the card stores the pixels of a texture.</summary>
    public static InternalFormat StoreOf(RenderTexture texture) => texture.Format switch
    {
        RenderTextureFormat.Depth when texture.IsShadowMap => InternalFormat.DepthComponent16,
        RenderTextureFormat.Depth => InternalFormat.Depth24Stencil8,
        RenderTextureFormat.ARGBHalf => InternalFormat.Rgba16f,
        RenderTextureFormat.R8 => InternalFormat.R8,
        _ => InternalFormat.Rgba8,
    };

    /// <summary>As what a texture belongs to a framebuffer.</summary>
    public static FramebufferAttachment PlaceOf(InternalFormat store) => store switch
    {
        InternalFormat.DepthComponent16 => FramebufferAttachment.DepthAttachment,
        InternalFormat.Depth24Stencil8 => FramebufferAttachment.DepthStencilAttachment,
        _ => FramebufferAttachment.ColorAttachment0,
    };

    /// <summary>Gives a level of the bound texture room for pixels.</summary>
    public static unsafe void Allocate(GL gl, InternalFormat store, int width, int height, int level = 0)
    {
        (PixelFormat format, PixelType type) = store switch
        {
            InternalFormat.DepthComponent16 => (PixelFormat.DepthComponent, PixelType.UnsignedShort),
            InternalFormat.Depth24Stencil8 => (PixelFormat.DepthStencil, (PixelType)GLEnum.UnsignedInt248),
            _ => (PixelFormat.Rgba, PixelType.UnsignedByte),
        };
        // The null pointer reserves room without filling it, so the pixels are undefined until
        // something clears or draws them. Format and type must still suit the store, or OpenGL
        // refuses the call; hence the pairs for depth above.
        gl.TexImage2D(TextureTarget.Texture2D, level, store, (uint)width, (uint)height, 0, format, type, null);
    }

    /// <summary>
    /// Leaves the new texture bound to the active texture unit, behind the back of the device's
    /// record of bound textures; TargetOf clears that record afterwards.
    /// </summary>
    public static GlTarget Create(OpenGLDevice device, GL gl, RenderTexture texture)
    {
        // Both bindings are kept, since binding to Framebuffer below replaces the one for drawing
        // and the one for reading together.
        int drawing = gl.GetInteger(GetPName.DrawFramebufferBinding), reading = gl.GetInteger(GetPName.ReadFramebufferBinding);
        uint width = (uint)texture.Width, height = (uint)texture.Height;
        bool isDepth = texture.Format == RenderTextureFormat.Depth;
        InternalFormat store = StoreOf(texture);
        uint color = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, color);
        Allocate(gl, store, texture.Width, texture.Height);
        uint framebuffer = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, PlaceOf(store), TextureTarget.Texture2D, color, 0);
        if (isDepth)
        {
            // With no colour attached, the framebuffer must name no colour buffer to draw or read,
            // or some drivers call it incomplete.
            gl.DrawBuffer(DrawBufferMode.None);
            gl.ReadBuffer(ReadBufferMode.None);
        }

        // Depth textures are never multisampled here. Others get what they ask for up to the
        // card's limit: 8 samples on a card that manages 4 become 4, and 0 or 1 means no second
        // framebuffer.
        uint samples = isDepth ? 1 : (uint)Math.Min(texture.Samples, device.MaxSamples);
        uint smoothFramebuffer = 0, smoothColor = 0, depth = 0;
        if (samples > 1)
        {
            smoothFramebuffer = gl.GenFramebuffer();
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, smoothFramebuffer);
            smoothColor = gl.GenRenderbuffer();
            gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, smoothColor);
            gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, samples, store, width, height);
            gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, RenderbufferTarget.Renderbuffer, smoothColor);
        }
        // Depth goes to the framebuffer bound last: the multisampled one if there is one, else the
        // plain one. The plain one needs no depth when it only receives resolved colours.
        if (texture.DepthTexture is { } depthTexture)
        {
            // TargetOf may create the depth texture's target right here, in a nested Create. That
            // one restores the bindings it found, so this attachment still lands in the
            // framebuffer being built.
            gl.FramebufferTexture2D(
                FramebufferTarget.Framebuffer, FramebufferAttachment.DepthStencilAttachment, TextureTarget.Texture2D, device.TargetOf(depthTexture).Id, 0);
        }
        else if (texture.DepthBits > 0 && !isDepth)
        {
            depth = gl.GenRenderbuffer();
            gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, depth);
            // All attachments of a framebuffer need the same number of samples, so the depth
            // buffer follows the colour buffer.
            if (samples > 1)
                gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, samples, InternalFormat.Depth24Stencil8, width, height);
            else
                gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.Depth24Stencil8, width, height);
            gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthStencilAttachment, RenderbufferTarget.Renderbuffer, depth);
        }
        // Checks the framebuffer that draws will use. A failure is only logged: the target is
        // returned all the same, and as the texture keeps it, the message doesn't come back with
        // each draw.
        GLEnum state = gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer);
        if (state != GLEnum.FramebufferComplete)
            Log.Error($"the graphics card can't draw into {texture}, {texture.Width} x {texture.Height}, {texture.Format}: {state}");
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, (uint)drawing); // somebody may be in the middle of drawing
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, (uint)reading);
        return new(device, color, framebuffer, depth, smoothFramebuffer, smoothColor, new(width, height));
    }

    /// <summary>Resolves the samples before the texture is read.</summary>
    public void Finish(GL gl)
    {
        // Without a multisampled buffer the draws went straight into the texture.
        if (!IsOutdated || _smoothFramebuffer == 0)
            return;
        int drawing = gl.GetInteger(GetPName.DrawFramebufferBinding);
        // While this target is still being drawn into, it stays outdated, so the next read
        // resolves again and gets the later draws too.
        IsOutdated = drawing == _smoothFramebuffer; // a picture within itself: there is more to come
        int width = (int)_size.X, height = (int)_size.Y;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, _smoothFramebuffer);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, _framebuffer);
        // The scissor test also cuts blits, and would leave parts of the texture old. It is
        // switched on again afterwards because the device draws with it on.
        gl.Disable(EnableCap.ScissorTest);
        gl.BlitFramebuffer(0, 0, width, height, 0, 0, width, height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
        gl.Enable(EnableCap.ScissorTest);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, (uint)drawing);
    }

    /// <summary>Where to read from, after <see cref="Finish"/>.</summary>
    public uint ReadFramebuffer => _framebuffer;

    public override void Delete(GL gl)
    {
        // The base deletes the colour texture; the framebuffers and renderbuffers follow here, the
        // optional ones only where Create made them.
        base.Delete(gl);
        gl.DeleteFramebuffer(_framebuffer);
        if (_depth != 0)
            gl.DeleteRenderbuffer(_depth);
        if (_smoothFramebuffer != 0)
            gl.DeleteFramebuffer(_smoothFramebuffer);
        if (_smoothColor != 0)
            gl.DeleteRenderbuffer(_smoothColor);
    }
}
