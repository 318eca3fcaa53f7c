using System.Diagnostics;
using System.Runtime.InteropServices;
using Engine.Rendering.Materials;
using Silk.NET.OpenGL;
using Shader = Engine.Rendering.Materials.Shader;

namespace Engine.Rendering.OpenGL;

/// <summary>A program together with everything else on which it depends how a driver compiles it.</summary>
/// <param name="saved">The program, for other contexts.</param>
/// <param name="state">The numbers that <see cref="Note"/> writes, two letters each.</param>
internal sealed class GlPipeline(GlProgram program, Shader shader, (GLEnum Format, byte[] Bytes) saved, string state)
{
    private static readonly GLEnum[] Sampling =
    [
        GLEnum.TextureWrapS, GLEnum.TextureWrapT, GLEnum.TextureMinFilter, GLEnum.TextureMagFilter, GLEnum.TextureCompareMode,
        GLEnum.TextureSwizzleR, GLEnum.TextureSwizzleG, GLEnum.TextureSwizzleB, GLEnum.TextureSwizzleA,
    ];

    /// <summary>Seconds that the driver takes to write a result; on a busy machine as long as for compiling it.</summary>
    private const float WritingTime = 0.05f;

    /// <summary>Seconds that it takes at most when it finds one from an earlier run; compiling takes longer.</summary>
    private const float ReadingTime = 0.01f;

    private long _compiledAt;
    private double _compilingTime; // in seconds

    /// <summary>Whether it can be drawn with without a halt.</summary>
    public bool IsReady { get; set; }

    /// <summary>Whether the driver has written down what another thread has compiled.</summary>
    public bool IsOnDisk => _compilingTime < ReadingTime || Stopwatch.GetElapsedTime(_compiledAt).TotalSeconds > Math.Max(WritingTime, _compilingTime);

    /// <summary>Writes down on what the next draw depends.</summary>
    public static void Note(GL gl, GlProgram program, PrimitiveType kind, int channels, GlTargetKind target, List<int> state)
    {
        GlDrawState own = new() { Program = program.Id, Kind = kind, Channels = channels & program.Channels, Target = target };
        own.Read(gl);
        state.Clear();
        state.AddRange(MemoryMarshal.Cast<GlDrawState, int>(new ReadOnlySpan<GlDrawState>(in own)));
        foreach (GlUniform uniform in program.Uniforms)
        {
            if (uniform.Unit < 0)
                continue;
            gl.ActiveTexture(TextureUnit.Texture0 + uniform.Unit);
            foreach (GLEnum name in Sampling)
            {
                gl.GetTexParameterI(GLEnum.Texture2D, name, out int value);
                state.Add(value);
            }
            state.Add(ValueOfLevel(gl, 0, GLEnum.TextureInternalFormat));
            state.Add(int.IsPow2(ValueOfLevel(gl, 0, GLEnum.TextureWidth)) ? 4 : 3);
            state.Add(int.IsPow2(ValueOfLevel(gl, 0, GLEnum.TextureHeight)) ? 4 : 3);
            state.Add(ValueOfLevel(gl, 1, GLEnum.TextureWidth) > 0 ? 3 : 1);
        }
    }

    /// <summary>Compiles it in the context of another thread, which leaves the result in the driver's cache.</summary>
    public void CompileAside(GlStage stage)
    {
        long start = Stopwatch.GetTimestamp();
        GlProgram own = GlProgram.Load(program.Device, stage.Gl, shader, saved);
        Draw(stage, own);
        own.DeleteNow(stage.Gl);
        _compiledAt = Stopwatch.GetTimestamp();
        _compilingTime = Stopwatch.GetElapsedTime(start, _compiledAt).TotalSeconds;
    }

    /// <summary>Lets the main thread's context have it.</summary>
    public void TakeOver(GlStage stage)
    {
        Draw(stage, program);
        IsReady = true;
    }

    /// <summary>Draws a triangle without any extent in the same way.</summary>
    private unsafe void Draw(GlStage stage, GlProgram used)
    {
        GL gl = stage.Gl;
        GlDrawState own = MemoryMarshal.Read<GlDrawState>(MemoryMarshal.AsBytes(state.AsSpan()));
        stage.Begin(own.Target, own.Channels);
        own.Apply(gl);
        ReadOnlySpan<int> left = MemoryMarshal.Cast<char, int>(state)[(sizeof(GlDrawState) / sizeof(int))..]; // of the textures
        gl.UseProgram(used.Id);
        foreach (GlUniform uniform in used.Uniforms)
        {
            if (uniform.Unit < 0)
                continue;
            int length = Sampling.Length + 4;
            stage.BindTexture(uniform.Unit, left[..length], Sampling);
            left = left[length..];
        }
        gl.DrawElementsInstanced(own.Kind, 3, DrawElementsType.UnsignedShort, null, 1);
    }

    private static int ValueOfLevel(GL gl, int level, GLEnum name)
    {
        gl.GetTexLevelParameter(GLEnum.Texture2D, level, name, out int value);
        return value;
    }
}
