using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using Engine.Device;
using Engine.Rendering.Drawing;
using Engine.Rendering.Materials;
using Engine.Rendering.Meshes;
using Engine.Rendering.Textures;
using Silk.NET.OpenGL;
using Shader = Engine.Rendering.Materials.Shader;

namespace Engine.Rendering.OpenGL;

/// <summary>Draws with OpenGL 3.3. The window and its context belong to the program.</summary>
public sealed partial class OpenGLDevice : IGraphicsDevice
{
    internal const uint FrameBinding = 0;

    /// <summary>The last texture unit that every graphics card has.</summary>
    internal const int BonesUnit = 15;

    /// <summary>Bytes for bones. Software renderers compile the shaders that read them once for less, and once for this and its multiples.</summary>
    internal const int LeastBones = 1 << 16;

    /// <summary>Both lie in one value: copying that is quicker than picking the depth out of it.</summary>
    private const ClearBufferMask DepthAndStencil = ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit;

    private readonly GL _gl;
    private readonly ConcurrentQueue<GlObject> _dropped = new();
    private readonly GlVertexInputs _inputs;
    private readonly uint _frameBuffer, _instanceBuffer, _boneBuffer, _bones;
    private nuint _instanceCapacity, _boneCapacity = LeastBones;
    private RenderTexture? _multisampledScreen;
    private bool _isDisposed;
    private Rect _viewport, _visible; // the second is the part of the first that the target has
    private int _unpaintedIndices;
    private int _errorsLogged;
    private GlTargetKind _targetKind;
    private GlPipelines? _pipelines;

    /// <param name="getProcAddress">Finds an OpenGL function by name; the context is current.</param>
    /// <param name="width">Of the window's picture, in pixels.</param>
    /// <param name="height">Of the window's picture, in pixels.</param>
    public OpenGLDevice(Func<string, nint> getProcAddress, int width, int height)
    {
        _gl = GL.GetApi(getProcAddress);
        Width = width;
        Height = height;
        DeviceInfo.Graphics = ReadInfo();
        string name = DeviceInfo.Graphics.Name;
        IsSoftware = name.Contains("llvmpipe", StringComparison.OrdinalIgnoreCase) || name.Contains("softpipe", StringComparison.OrdinalIgnoreCase);
        MaxTextureSize = _gl.GetInteger(GetPName.MaxTextureSize);
        MaxSamples = _gl.GetInteger(GLEnum.MaxSamples);
        MaxPointWidth = IsSoftware ? FindMaxPointWidth() : 0f;
        HasAnisotropy = HasExtension("GL_EXT_texture_filter_anisotropic") || HasExtension("GL_ARB_texture_filter_anisotropic");
        _inputs = new(_gl);
        _frameBuffer = _gl.GenBuffer();
        _instanceBuffer = _gl.GenBuffer();
        _boneBuffer = _gl.GenBuffer();
        _bones = _gl.GenTexture();
        _gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        _gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        _gl.Enable(EnableCap.ScissorTest);
        _gl.Enable(EnableCap.Multisample);
        for (int plane = 0; plane < 6; plane++) // shaders that don't cut anything off don't write the distances
            _gl.Disable(EnableCap.ClipDistance0 + plane);
        _gl.FrontFace(FrontFaceDirection.CW);
        _gl.Enable(EnableCap.ProgramPointSize);
        _gl.PointParameter(GLEnum.PointSpriteCoordOrigin, (int)GLEnum.LowerLeft);
        Quality.Set(isHigh: !IsSoftware);
        if (IsSoftware)
            NativeHeap.KeepFreedMemory();
        SetInstances([new()], [new()]); // meshes that are drawn without a placement refer to the first one too
        _inputs.Settle(_instanceBuffer);
    }

    public int MaxTextureSize { get; }

    /// <remarks>One vertex in place of four halves the work of a software renderer. Graphics cards may drop points whose middle is off the screen.</remarks>
    public float MaxPointWidth { get; }

    public int Width { get; private set; }

    public int Height { get; private set; }

    internal int MaxSamples { get; }

    internal bool HasAnisotropy { get; }

    public void Resize(int width, int height)
    {
        (Width, Height) = (width, height);
        if (_staleDepth is not null) // all of it: the software renderer would compile how to wipe a part
            _staleDepth = new(0f, 0f, width, height);
    }

    public bool Supports(Shader shader) => Supports(shader, keywords: 0);

    /// <remarks>Its programs go again: many passes are never drawn with, and the driver keeps more than a megabyte for each.</remarks>
    internal bool Supports(Shader shader, ulong keywords)
    {
        _program = null; // compiling chooses another one
        for (int pass = 0; pass < shader.PassCount; pass++)
        {
            if (GlProgram.Compile(this, _gl, shader, pass, keywords & shader.UsedKeywords[pass]) is not { } program)
                return false;
            program.DeleteNow(_gl);
        }
        return true;
    }

    public bool Supports(RenderTextureFormat format) => format != RenderTextureFormat.RGB565;

    public bool CompilesAside
    {
        get => _pipelines is not null;
        set
        {
            if (value == CompilesAside || !IsSoftware || GameWindow.Current is not { } window || _gl.GetInteger(GLEnum.NumProgramBinaryFormats) == 0)
                return;
            _pipelines?.Dispose();
            _pipelines = value ? new(this, _gl, window) : null;
            ForgetState(); // both use the context, and somebody may draw before the next frame
        }
    }

    public float CompiledShare => _pipelines?.ReadyShare ?? 1f;

    public bool IsBehind => _pipelines is { IsBehind: true };

    public void BeginFrame()
    {
        MainThread.Assert();
        _unpaintedIndices = 0; // showing the last frame has painted it
        while (_dropped.TryDequeue(out GlObject? dropped))
            dropped.Delete(_gl);
        _pipelines?.BeginFrame();
        ForgetState(); // others may have used the context in the meantime
        LogErrors();
        PrepareSmoothScreen();
    }

    public void EndFrame()
    {
        if (_pipelines is not null)
        {
            _pipelines.EndFrame();
            ForgetState(); // scripts may draw before the next frame begins
        }
        if (_multisampledScreen is null)
            return;
        Rect whole = new(0f, 0f, Width, Height);
        Copy(_multisampledScreen, whole, framebuffer: 0, whole, ClearBufferMask.ColorBufferBit);
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
    }

    public void SetTarget(RenderTexture? target, Rect area)
    {
        target ??= _multisampledScreen;
        int width = target?.Width ?? Width, height = target?.Height ?? Height;
        uint framebuffer = 0;
        if (target is not null)
        {
            GlTarget held = TargetOf(target);
            held.IsOutdated = true;
            framebuffer = held.DrawFramebuffer;
        }
        Rect visible = area.Intersect(new(0f, 0f, width, height));
        if (framebuffer == 0 && _staleDepth != visible)
            WipeDepth();
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        _targetKind = GlTargetKind.Of(target);
        _isDepthEmpty = framebuffer == 0 && _staleDepth is not null;
        SetViewport(_viewport = area);
        SetScissor(_visible = visible);
    }

    public void Clear(Color? color, bool depth)
    {
        ClearBufferMask mask = 0;
        if (color is { } wanted)
        {
            SetColorMask(15);
            _gl.ClearColor(wanted.R, wanted.G, wanted.B, wanted.A);
            mask |= ClearBufferMask.ColorBufferBit;
        }
        if (depth && _targetKind == GlTargetKind.Screen)
            _staleDepth = _visible;
        else if (depth)
        {
            SetDepthWrite(true);
            SetStencilWriteMask(255);
            mask |= DepthAndStencil;
        }
        _isDepthEmpty |= depth;
        if (mask != 0)
            _gl.Clear(mask);
    }

    public void SetFrame(in FrameData frame)
    {
        _gl.BindBuffer(BufferTargetARB.UniformBuffer, _frameBuffer);
        _gl.BufferData(BufferTargetARB.UniformBuffer, new ReadOnlySpan<FrameData>(in frame), BufferUsageARB.StreamDraw);
        _gl.BindBufferBase(BufferTargetARB.UniformBuffer, FrameBinding, _frameBuffer);
    }

    public void SetInstances(ReadOnlySpan<InstanceData> instances, ReadOnlySpan<BoneData> bones)
    {
        Refill(BufferTargetARB.ArrayBuffer, _instanceBuffer, ref _instanceCapacity, MemoryMarshal.AsBytes(instances));
        if (bones.IsEmpty)
            return;
        Refill(BufferTargetARB.TextureBuffer, _boneBuffer, ref _boneCapacity, MemoryMarshal.AsBytes(bones));
        _gl.ActiveTexture(TextureUnit.Texture0 + BonesUnit);
        _gl.BindTexture(TextureTarget.TextureBuffer, _bones);
        _gl.TexBuffer(TextureTarget.TextureBuffer, SizedInternalFormat.Rgba32f, _boneBuffer);
    }

    public void Draw(in DrawCommand command)
    {
        if (command.Mesh.VertexCount == 0)
            return;
        GlMesh mesh = MeshOf(command.Mesh);
        SubMesh part = command.Mesh.GetSubMesh(command.Part);
        ulong facets = command.Shader.KeywordBits(ShaderFeatures.Facets) & command.Shader.UsedKeywords[command.Pass];
        int flat = facets != 0 && ReadsOnlyFaces(command, mesh) ? mesh.CountFlat(_gl, command.Mesh, command.Part) : 0;
        if (mesh.HasPlainFaces)
            facets |= command.Shader.KeywordBits(ShaderFeatures.PlainFacets);
        if (flat > 0)
            DrawRange(command, mesh, part with { Count = flat }, command.Keywords | facets, flatFirst: true);
        if (flat < part.Count)
            DrawRange(command, mesh, part with { Start = part.Start + flat, Count = part.Count - flat }, command.Keywords, flatFirst: flat > 0);
    }

    public void Flush()
    {
        _unpaintedIndices = 0;
        _gl.Flush();
    }

    public void WaitForPainting()
    {
        if (IsSoftware)
            _gl.Finish();
    }

    public void Copy(RenderTexture? source, Rect from, RenderTexture? target, Rect to)
    {
        target ??= _multisampledScreen;
        Copy(source ?? _multisampledScreen, from, target is null ? 0 : TargetOf(target).ReadFramebuffer, to,
            target?.Format == RenderTextureFormat.Depth ? DepthAndStencil : ClearBufferMask.ColorBufferBit);
    }

    public void Read(RenderTexture? source, int x, int y, int width, int height, Span<Color32> pixels)
    {
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, ReadFramebufferOf(source ?? _multisampledScreen));
        _gl.ReadPixels(x, y, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels[..(width * height)]);
    }

    public void Dispose()
    {
        if (_isDisposed)
            return;
        CompilesAside = false;
        _isDisposed = true;
        _multisampledScreen?.DestroyNow();
        while (_dropped.TryDequeue(out GlObject? dropped))
            dropped.Delete(_gl);
        _inputs.Delete();
        _gl.DeleteBuffer(_frameBuffer);
        _gl.DeleteBuffer(_instanceBuffer);
        _gl.DeleteBuffer(_boneBuffer);
        _gl.DeleteTexture(_bones);
        _gl.Dispose();
    }

    /// <summary>Whether this is a software renderer: everything that isn't needed counts.</summary>
    private bool IsSoftware { get; }

    /// <summary>Frees something at the next frame. Callable from any thread.</summary>
    internal void DeleteLater(GlObject dropped)
    {
        if (!_isDisposed) // the context has taken everything with it
            _dropped.Enqueue(dropped);
    }

    /// <summary>Whether the shader makes no use of what differs between the corners of a face, such as its place in a texture.</summary>
    private bool ReadsOnlyFaces(in DrawCommand command, GlMesh mesh)
    {
        int others = mesh.Channels & ~GlMesh.FaceChannels;
        if (others == 0)
            return true;
        GlProgram? program = ProgramOf(command, command.Keywords) ?? (command.StandIn is { } standIn ? ProgramOf(command, standIn) : null);
        return (program?.Channels & others) == 0;
    }

    private void DrawRange(in DrawCommand command, GlMesh mesh, SubMesh part, ulong keywords, bool flatFirst)
    {
        if (!TryDraw(command, mesh, part, keywords, flatFirst) && command.StandIn is { } standIn)
            TryDraw(command with { StandIn = null }, mesh, part, standIn | keywords & ~command.Keywords, flatFirst);
    }

    /// <summary>Draws something unless other threads still compile how.</summary>
    private bool TryDraw(in DrawCommand command, GlMesh mesh, SubMesh part, ulong keywords, bool flatFirst)
    {
        if (ProgramOf(command, keywords) is not { } program)
            return false;
        UseProgram(program);
        ApplyState(command.Shader.Passes[command.Pass].State, command);
        ApplyValues(program, command);
        mesh.ChooseIndices(_gl, command.Mesh, program, flatFirst);
        _inputs.PointToInstances(_instanceBuffer, command.FirstInstance);

        PrimitiveType kind = part.Topology switch
        {
            MeshTopology.Lines => PrimitiveType.Lines,
            MeshTopology.LineStrip => PrimitiveType.LineStrip,
            MeshTopology.Points => PrimitiveType.Points,
            _ => PrimitiveType.Triangles,
        };
        if (_pipelines?.IsReady(command, keywords, program, kind, mesh.Channels, _targetKind) == false)
            return false;
        bool hasWidePoints = part.Topology == MeshTopology.Points && (keywords & command.Shader.KeywordBits(ShaderFeatures.Points)) != 0;
        if (hasWidePoints)
            SetViewport(new(_viewport.Min - _viewport.Size, _viewport.Size * 3f)); // the shader makes up for it
        unsafe
        {
            if (mesh.HasShortIndices)
                _gl.DrawElementsInstanced(kind, (uint)part.Count, DrawElementsType.UnsignedShort, (void*)(part.Start * 2), (uint)command.InstanceCount);
            else
                _gl.DrawElementsInstanced(kind, (uint)part.Count, DrawElementsType.UnsignedInt, (void*)(part.Start * 4), (uint)command.InstanceCount);
        }
        if (hasWidePoints)
            SetViewport(_viewport);
        if (IsSoftware)
            StartPainting(part.Count * command.InstanceCount);
        return true;
    }

    private void SetViewport(Rect area)
        => _gl.Viewport((int)MathF.Round(area.X), (int)MathF.Round(area.Y), (uint)MathF.Round(area.Width), (uint)MathF.Round(area.Height));

    private void SetScissor(Rect area) => _gl.Scissor((int)area.X, (int)area.Y, (uint)MathF.Round(area.Width), (uint)MathF.Round(area.Height));

    /// <summary>Lets the other cores paint what has been drawn so far, while this one works out where the next triangles lie.</summary>
    /// <remarks>Left alone, the software renderer paints nothing until the whole picture is there, and only then do the others wake up.</remarks>
    private void StartPainting(int newIndices)
    {
        const int Portion = 100000; // smaller ones keep the others waiting for each other
        _unpaintedIndices += newIndices;
        if (_unpaintedIndices >= Portion)
            Flush();
    }

    /// <summary>The screen itself has one sample a pixel, so smooth edges need a picture of their own.</summary>
    private void PrepareSmoothScreen()
    {
        int samples = Math.Min(Quality.AntiAliasing, MaxSamples);
        if (_multisampledScreen is not null && (_multisampledScreen.Width, _multisampledScreen.Height, _multisampledScreen.Samples) == (Width, Height, samples))
            return;
        _multisampledScreen?.DestroyNow();
        _multisampledScreen = samples > 1 && Width > 0 && Height > 0
            ? new(Width, Height, 24, RenderTextureFormat.Default, samples) { Name = "screen" }
            : null;
    }

    private void Copy(RenderTexture? source, Rect from, uint framebuffer, Rect to, ClearBufferMask what)
    {
        uint read = ReadFramebufferOf(source);
        if (read == 0 && what == DepthAndStencil)
            WipeDepth();
        _gl.Disable(EnableCap.ScissorTest);
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, read);
        _gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, framebuffer);
        _gl.BlitFramebuffer(
            (int)from.XMin, (int)from.YMin, (int)from.XMax, (int)from.YMax, (int)to.XMin, (int)to.YMin, (int)to.XMax, (int)to.YMax,
            what, from.Size == to.Size || what == DepthAndStencil ? BlitFramebufferFilter.Nearest : BlitFramebufferFilter.Linear);
        _gl.Enable(EnableCap.ScissorTest);
    }

    private uint ReadFramebufferOf(RenderTexture? source)
    {
        if (source is null)
            return 0;
        GlTarget held = TargetOf(source);
        held.Finish(_gl);
        return held.ReadFramebuffer;
    }

    private unsafe void Refill(BufferTargetARB target, uint buffer, ref nuint capacity, ReadOnlySpan<byte> bytes)
    {
        _gl.BindBuffer(target, buffer);
        capacity = Math.Max(capacity, BitOperations.RoundUpToPowerOf2((nuint)bytes.Length)); // else shaders that read it would be compiled again for an odd size
        _gl.BufferData(target, capacity, null, BufferUsageARB.StreamDraw); // new memory: no waiting for draws that still read the old
        _gl.BufferSubData(target, 0, bytes);
    }

    /// <summary>Errors that OpenGL keeps to itself until asked, such as a lack of memory; the first few are enough.</summary>
    private void LogErrors()
    {
        for (GLEnum error = _gl.GetError(); error != GLEnum.NoError && _errorsLogged < 10; error = _gl.GetError())
        {
            _errorsLogged++;
            Log.Error($"the graphics card reports {error}");
        }
    }

    private bool HasExtension(string name)
    {
        for (int i = _gl.GetInteger(GetPName.NumExtensions) - 1; i >= 0; i--)
        {
            if (_gl.GetStringS(StringName.Extensions, (uint)i) == name)
                return true;
        }
        return false;
    }

    private float FindMaxPointWidth()
    {
        Span<float> range = stackalloc float[2];
        _gl.GetFloat(GetPName.PointSizeRange, range);
        return range[1];
    }

    private GraphicsInfo ReadInfo()
    {
        const GetPName TotalKilobytes = (GetPName)0x9048;
        int memory = HasExtension("GL_NVX_gpu_memory_info") ? _gl.GetInteger(TotalKilobytes) / 1024 : 0;
        return new(_gl.GetStringS(StringName.Renderer), _gl.GetStringS(StringName.Vendor), memory, ShaderLevel: 33);
    }
}
