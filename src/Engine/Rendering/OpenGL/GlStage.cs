/*
 * Sets up the smallest surroundings in which a draw looks to the driver like a real one. For each
 * trial GlPipeline calls Begin for target and vertices, then BindTexture for each texture, and
 * draws. Targets and textures are made when first asked for and kept until Delete. A stage belongs
 * to one context: the main thread has its own, and so does each worker.
 */
using System.Runtime.InteropServices;
using Engine.Rendering.Meshes;
using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>Small stand-ins for meshes, textures and targets, with which a <see cref="GlPipeline"/> is tried out in a context.</summary>
internal sealed class GlStage
{
    private const int Apart = 4096; // bytes between the values of two channels: the driver treats those that lie close together as one

    private readonly GlVertexInputs _inputs;
    private readonly uint _vertices, _indices, _bones;
    private readonly nint[] _offsets = [.. Enumerable.Range(0, (int)VertexChannel.Count).Select(static channel => (nint)channel * Apart)];
    private readonly Dictionary<GlTargetKind, uint> _targets = [];
    private readonly Dictionary<string, uint> _textures = [];
    private readonly List<uint> _attached = [];

    public GlStage(GL gl)
    {
        Gl = gl;
        _inputs = new(gl);
        _vertices = gl.GenBuffer();
        _indices = gl.GenBuffer();
        _bones = gl.GenTexture();
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertices);
        // One buffer of zeros serves as vertices, instance data and bones. The three equal indices
        // make all corners the same vertex, so the triangle covers nothing.
        gl.BufferData<byte>(BufferTargetARB.ArrayBuffer, new byte[OpenGLDevice.LeastBones], BufferUsageARB.StaticDraw);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _indices);
        gl.BufferData<ushort>(BufferTargetARB.ElementArrayBuffer, [0, 0, 0], BufferUsageARB.StaticDraw);
        _inputs.Settle(_vertices);
    }

    public GL Gl { get; }

    /// <summary>Chooses a target like the one meant, and vertices with some channels.</summary>
    public void Begin(GlTargetKind target, int channels)
    {
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, target == GlTargetKind.Screen ? 0 : TargetFor(target));
        Gl.Scissor(0, 0, 1, 1);
        _inputs.Choose();
        _inputs.PointTo(_vertices, channels, _offsets);
        _inputs.PointToInstances(_vertices, 0);
        Gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _indices);
        Gl.ActiveTexture(TextureUnit.Texture0 + OpenGLDevice.BonesUnit);
        Gl.BindTexture(TextureTarget.TextureBuffer, _bones);
        Gl.TexBuffer(TextureTarget.TextureBuffer, SizedInternalFormat.Rgba32f, _vertices);
    }

    /// <summary>Gives a unit a texture of the same kind.</summary>
    /// <param name="sampling">The names of its first numbers. Format, width, height and number of levels follow.</param>
    public void BindTexture(int unit, ReadOnlySpan<int> kind, GLEnum[] sampling)
    {
        Gl.ActiveTexture(TextureUnit.Texture0 + unit);
        // The numbers themselves are the key, two letters each: nine sampling values and four of
        // storage give 26 letters. Textures of equal kind thus share one object, even on several
        // units.
        string key = new(MemoryMarshal.Cast<int, char>(kind));
        if (_textures.TryGetValue(key, out uint texture))
        {
            Gl.BindTexture(TextureTarget.Texture2D, texture);
            return;
        }
        _textures[key] = texture = Gl.GenTexture();
        Gl.BindTexture(TextureTarget.Texture2D, texture);
        for (int i = 0; i < sampling.Length; i++)
            Gl.TexParameterI(GLEnum.Texture2D, sampling[i], in kind[i]);
        // Each level halves the size but stays at least 1: a texture of 4 by 3 with three levels
        // gets 4 by 3, 2 by 1 and 1 by 1.
        ReadOnlySpan<int> storage = kind[sampling.Length..];
        for (int level = 0; level < storage[3]; level++)
            GlTarget.Allocate(Gl, (InternalFormat)storage[0], Math.Max(1, storage[1] >> level), Math.Max(1, storage[2] >> level), level);
    }

    /// <summary>
    /// Needs the stage's context to be current, so a worker calls it before leaving that context.
    /// The stage can't be used afterwards, since its dictionaries still hold the deleted names.
    /// </summary>
    public void Delete()
    {
        _inputs.Delete();
        Gl.DeleteBuffer(_vertices);
        Gl.DeleteBuffer(_indices);
        Gl.DeleteTexture(_bones);
        foreach (uint target in _targets.Values)
            Gl.DeleteFramebuffer(target);
        foreach (uint texture in _textures.Values.Concat(_attached))
            Gl.DeleteTexture(texture);
    }

    private uint TargetFor(GlTargetKind kind)
    {
        if (_targets.TryGetValue(kind, out uint target))
            return target;
        _targets[kind] = target = Gl.GenFramebuffer();
        // Attach works on the bound framebuffer, so it has to be bound before the formats are
        // added. A format of 0 means that this part is absent.
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        if (kind.Color != 0)
            Attach(kind.Color, kind.Samples);
        else
            Gl.DrawBuffer(DrawBufferMode.None);
        if (kind.Depth != 0)
            Attach(kind.Depth, kind.Samples);
        return target;
    }

    /// <summary>
    /// Color and depth get the same size and number of samples, as a framebuffer needs. Above one
    /// sample the texture has another target and its own call for storage.
    /// </summary>
    private void Attach(InternalFormat format, int samples)
    {
        uint texture = Gl.GenTexture();
        _attached.Add(texture);
        TextureTarget target = samples > 1 ? TextureTarget.Texture2DMultisample : TextureTarget.Texture2D;
        Gl.BindTexture(target, texture);
        if (samples > 1)
            Gl.TexImage2DMultisample(target, (uint)samples, format, 4, 4, fixedsamplelocations: true);
        else
            GlTarget.Allocate(Gl, format, 4, 4);
        Gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, GlTarget.PlaceOf(format), target, texture, 0);
    }
}
