using Silk.NET.OpenGL;

namespace Bench.Compared;

/// <summary>A moving picture that is shown twice: by scene objects, and by OpenGL calls that know nothing but this picture.</summary>
internal abstract class Picture(GL gl)
{
    public static readonly Vector3 SunDirection = Vector3.Normalize(new(0.4f, 0.8f, -0.5f)); // towards the sun

    /// <summary>What the engine's lit surfaces do, for a sun and a sky as new scenes have them.</summary>
    protected static readonly string Light = FormattableString.Invariant($$"""
        vec3 Lit(vec3 color, vec3 normal)
        {
          vec3 light = vec3(0.42, 0.46, 0.55) * (0.8 + 0.2 * normal.y);
          light += max(dot(normal, vec3({{SunDirection.X}}, {{SunDirection.Y}}, {{SunDirection.Z}})), 0.0);
          float brightest = max(light.r, max(light.g, light.b)), above = max(brightest - 0.8, 0.0);
          return sqrt(color * color * light * (brightest - above + above / (1.0 + 2.0 * above)) / brightest);
        }
        """);

    protected const string TintedTexture = """
        in vec2 Uv;
        in vec4 Tint;
        uniform sampler2D Texture;
        out vec4 Result;
        void main() { Result = texture(Texture, Uv) * Tint; }
        """;

    public abstract string Name { get; }

    protected GL Gl => gl;

    /// <summary>Fills the running world.</summary>
    public abstract void Build();

    /// <summary>Moves what the scene objects show.</summary>
    public abstract void Move(float time);

    /// <summary>Draws the same without them into the empty screen.</summary>
    public abstract void DrawPlainly(float time, in Matrix4x4 viewProjection);

    protected uint Compile(string vertex, string fragment)
    {
        uint program = gl.CreateProgram();
        foreach ((ShaderType type, string source) in ((ShaderType, string)[])[(ShaderType.VertexShader, vertex), (ShaderType.FragmentShader, fragment)])
        {
            uint stage = gl.CreateShader(type);
            gl.ShaderSource(stage, $"#version 330 core\n{source}");
            gl.CompileShader(stage);
            gl.AttachShader(program, stage);
        }
        gl.LinkProgram(program);
        if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) == 0)
            throw new InvalidOperationException(gl.GetProgramInfoLog(program));
        return program;
    }

    protected uint Fill<T>(BufferTargetARB target, ReadOnlySpan<T> values) where T : unmanaged
    {
        uint buffer = gl.GenBuffer();
        gl.BindBuffer(target, buffer);
        gl.BufferData(target, values, BufferUsageARB.StaticDraw);
        return buffer;
    }

    /// <summary>Gives the bound vertex array two triangles for every four corners.</summary>
    protected void FillWithQuads(int count) => Fill<int>(BufferTargetARB.ElementArrayBuffer,
        [.. Enumerable.Range(0, count).SelectMany(i => (int[])[4 * i, 4 * i + 1, 4 * i + 2, 4 * i + 2, 4 * i + 3, 4 * i])]);

    /// <summary>Makes a texture.</summary>
    protected uint Upload(ReadOnlySpan<Color32> pixels, int size, bool mipmaps)
    {
        uint texture = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)size, (uint)size, 0, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        if (mipmaps)
            gl.GenerateMipmap(TextureTarget.Texture2D);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)(mipmaps ? TextureMinFilter.LinearMipmapNearest : TextureMinFilter.Linear));
        return texture;
    }

    /// <summary>Says where an attribute of floats lies in the bound buffer.</summary>
    protected unsafe void Describe(uint attribute, int numbers, int stride, int offset, uint divisor = 0)
    {
        gl.EnableVertexAttribArray(attribute);
        gl.VertexAttribPointer(attribute, numbers, VertexAttribPointerType.Float, false, (uint)stride, (void*)offset);
        gl.VertexAttribDivisor(attribute, divisor);
    }

    /// <summary>Likewise for a <see cref="Color32"/>.</summary>
    protected unsafe void DescribeColor(uint attribute, int stride, int offset, uint divisor = 0)
    {
        gl.EnableVertexAttribArray(attribute);
        gl.VertexAttribPointer(attribute, 4, VertexAttribPointerType.UnsignedByte, true, (uint)stride, (void*)offset);
        gl.VertexAttribDivisor(attribute, divisor);
    }

    /// <summary>Uses a program and sets its "ViewProjection".</summary>
    protected unsafe void Use(uint program, uint vertexArray, in Matrix4x4 viewProjection)
    {
        gl.UseProgram(program);
        gl.BindVertexArray(vertexArray);
        fixed (Matrix4x4* matrix = &viewProjection)
            gl.UniformMatrix4(gl.GetUniformLocation(program, "ViewProjection"), 1, false, (float*)matrix);
    }
}
