/*
 * Turns one pass of a shader into a linked OpenGL program and records what a draw must feed it. A
 * program comes from GLSL text through Compile or from a driver's binary through Load; both end in
 * the private constructor, which binds the frame block, hands out texture units and lists uniforms
 * and vertex channels. Save yields the binary that Load takes, so another context can rebuild the
 * program. Making one leaves it in use, so a caller that had chosen another must choose that
 * again.
 */
using System.Text;
using System.Text.RegularExpressions;
using Engine.Rendering.Materials;
using Engine.Rendering.Meshes;
using Silk.NET.OpenGL;
using Shader = Engine.Rendering.Materials.Shader;

namespace Engine.Rendering.OpenGL;

/// <summary>One pass of a shader, compiled with one choice of keywords.</summary>
internal sealed partial class GlProgram : GlObject
{
    /// <summary>
    /// Indexed by the number of the property's kind, so the order here has to follow that enum.
    /// </summary>
    private static readonly string[] TypeNames = ["float", "vec4", "sampler2D", "mat4"]; // by property kind

    private GlProgram(OpenGLDevice device, GL gl, uint id, Shader shader) : base(device)
    {
        Id = id;
        if (gl.GetUniformBlockIndex(id, "Frame") is not uint.MaxValue and uint block)
            gl.UniformBlockBinding(id, block, OpenGLDevice.FrameBinding);
        // Uniform1 writes to the program in use, so this has to come before FindUniforms sets the
        // sampler units.
        gl.UseProgram(id);
        FindUniforms(gl, shader);
        Channels = FindChannels(gl);
    }

    public uint Id { get; }

    /// <summary>
    /// Keeps the order in which the driver lists them, without those in blocks and the buffer of
    /// bones. GlPipeline writes down texture states in this order and reads them back by it.
    /// </summary>
    public List<GlUniform> Uniforms { get; } = [];

    /// <summary>A bit for each <see cref="VertexChannel"/> that it reads.</summary>
    public int Channels { get; }

    /// <summary>Compiles a pass; none when it has errors (logged with file and line).</summary>
    public static GlProgram? Compile(OpenGLDevice device, GL gl, Shader shader, int pass, ulong keywords)
    {
        // The version line has to come first in the text. Each set bit then defines the keyword at
        // that index: keywords = 5, binary 101, defines the first and the third.
        StringBuilder head = new("#version 330 core\n");
        for (int i = 0; i < shader.Keywords.Count; i++)
        {
            if ((keywords >> i & 1) != 0)
                head.Append($"#define {shader.Keywords[i]}\n");
        }
        string instance = "";
        foreach (ShaderProperty property in shader.Properties)
        {
            // The property of instances becomes a vertex attribute instead of a uniform. It stays
            // out of the shared head because the fragment stage can't take an attribute.
            if (property.Id == shader.InstancePropertyId)
                instance = $"layout(location = {GlVertexInputs.InstanceProperty}) in vec4 {property.Name};\n";
            else
                head.Append($"uniform {TypeNames[(int)property.Kind]} {property.Name};\n");
        }
        string source = shader.Passes[pass].Source;
        // Zero stands for failure at each step and skips the following ones, so a broken vertex
        // stage is logged alone. Deleting shader 0 does nothing, which lets the clean-up below run
        // on every path.
        uint vertex = CompileStage(gl, ShaderType.VertexShader, $"{head}{instance}#define VERTEX\n{source}", shader);
        uint fragment = vertex == 0 ? 0 : CompileStage(gl, ShaderType.FragmentShader, $"{head}#define FRAGMENT\n{source}", shader);
        uint program = fragment == 0 ? 0 : Link(gl, vertex, fragment, shader);
        gl.DeleteShader(vertex);
        gl.DeleteShader(fragment);
        return program == 0 ? null : new(device, gl, program, shader);
    }

    /// <summary>Makes the same program from what <see cref="Save"/> gives, in any context.</summary>
    /// <remarks>The software renderer recognises it on disk; one compiled from the same text may differ a little.</remarks>
    public static unsafe GlProgram Load(OpenGLDevice device, GL gl, Shader shader, (GLEnum Format, byte[] Bytes) saved)
    {
        uint id = gl.CreateProgram();
        fixed (byte* bytes = saved.Bytes)
            gl.ProgramBinary(id, saved.Format, bytes, (uint)saved.Bytes.Length);
        return new(device, gl, id, shader);
    }

    /// <summary>The program as the driver keeps it.</summary>
    public unsafe (GLEnum Format, byte[] Bytes) Save(GL gl)
    {
        byte[] saved = new byte[gl.GetProgram(Id, ProgramPropertyARB.ProgramBinaryLength)];
        GLEnum format;
        fixed (byte* bytes = saved)
            gl.GetProgramBinary(Id, (uint)saved.Length, out _, out format, bytes);
        return (format, saved);
    }

    public override void Delete(GL gl) => gl.DeleteProgram(Id);

    private static uint CompileStage(GL gl, ShaderType stage, string source, Shader shader)
    {
        uint id = gl.CreateShader(stage);
        gl.ShaderSource(id, source);
        gl.CompileShader(id);
        if (gl.GetShader(id, ShaderParameterName.CompileStatus) != 0)
            return id;
        Log.Error($"the shader \"{shader.Name}\" has errors ({stage}):\n{NameFiles(gl.GetShaderInfoLog(id), shader)}");
        gl.DeleteShader(id);
        return 0;
    }

    private static uint Link(GL gl, uint vertex, uint fragment, Shader shader)
    {
        uint id = gl.CreateProgram();
        gl.AttachShader(id, vertex);
        gl.AttachShader(id, fragment);
        gl.LinkProgram(id);
        gl.DetachShader(id, vertex); // else the driver keeps them as long as the program, which no longer needs them
        gl.DetachShader(id, fragment);
        if (gl.GetProgram(id, ProgramPropertyARB.LinkStatus) != 0)
            return id;
        Log.Error($"the shader \"{shader.Name}\" can't be put together:\n{NameFiles(gl.GetProgramInfoLog(id), shader)}");
        gl.DeleteProgram(id);
        return 0;
    }

    /// <summary>Compilers write "2:15(3)" or "2(15)" for line 15 of the third file.</summary>
    private static string NameFiles(string messages, Shader shader) => Place().Replace(messages, match =>
    {
        // The driver's number is an index from 0, so "2:15(3)" becomes the name of Files[2]
        // followed by ".glsl(15)". An index beyond the list leaves the text as it was.
        int file = int.Parse(match.Groups[1].ValueSpan);
        return file < shader.Files.Count ? $"{shader.Files[file]}.glsl({match.Groups[2].ValueSpan})" : match.Value;
    });

    [GeneratedRegex(@"^(?:ERROR: )?(\d+)(?::|\()(\d+)(?:\(\d+\)|\))?", RegexOptions.Multiline)]
    private static partial Regex Place();

    private int FindChannels(GL gl)
    {
        // Only attributes still active after linking are counted, so an input that is declared but
        // not used sets no bit. Locations 0 and 2 give 1 + 4 = 5.
        int count = gl.GetProgram(Id, ProgramPropertyARB.ActiveAttributes), channels = 0;
        for (uint i = 0; i < count; i++)
        {
            int location = gl.GetAttribLocation(Id, gl.GetActiveAttrib(Id, i, out _, out _));
            if (location is >= 0 and < (int)VertexChannel.Count) // the others are those of instances
                channels |= 1 << location;
        }
        return channels;
    }

    private void FindUniforms(GL gl, Shader shader)
    {
        int count = gl.GetProgram(Id, ProgramPropertyARB.ActiveUniforms), units = 0;
        for (uint i = 0; i < count; i++)
        {
            string name = gl.GetActiveUniform(Id, i, out _, out UniformType type).Replace("[0]", "");
            int location = gl.GetUniformLocation(Id, name);
            if (location < 0) // lies in a block
                continue;
            int id = Shader.PropertyToId(name);
            int unit = -1;
            if (type is UniformType.Sampler2D or UniformType.Sampler2DShadow)
            {
                // Units are handed out from 0 in the order found. Other uniforms in the list keep
                // -1, by which GlPipeline skips them.
                unit = units++;
                gl.Uniform1(location, unit);
            }
            else if (type == UniformType.SamplerBuffer)
            {
                // Bones sit on one fixed unit, which GlStage fills too, so this sampler gets no
                // entry in the list.
                gl.Uniform1(location, OpenGLDevice.BonesUnit);
                continue;
            }
            ShaderProperty? property = shader.FindProperty(id);
            // Without a property of its own, "Map_Size" refers to "Map", as the last five letters
            // are cut off. A name ending in "_Tiling" that has no default from a property starts
            // as (1, 1, 0, 0).
            Uniforms.Add(new()
            {
                Location = location,
                PropertyId = id,
                Type = type,
                Property = property,
                Unit = unit,
                SizeOf = property is null && name.EndsWith("_Size", StringComparison.Ordinal) ? Shader.PropertyToId(name[..^5]) : 0,
                Default = property?.DefaultVector ?? (name.EndsWith("_Tiling", StringComparison.Ordinal) ? new(1f, 1f, 0f, 0f) : default),
            });
        }
    }
}
