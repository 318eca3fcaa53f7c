using Engine.Rendering.Materials;
using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>A value that a compiled program takes, and where it comes from.</summary>
internal sealed class GlUniform
{
    private Vector4 _last = new(float.NaN); // unlike any value, so that the first one is written

    public required int Location { get; init; }

    public required int PropertyId { get; init; }

    public required UniformType Type { get; init; }

    /// <summary>The shader's own entry for it; none for values that only the engine and the game's code set.</summary>
    public required ShaderProperty? Property { get; init; }

    /// <summary>Which texture unit it reads; -1 for other values.</summary>
    public int Unit { get; init; } = -1;

    /// <summary>For "…_Size" values: the texture whose size is meant.</summary>
    public int SizeOf { get; init; }

    /// <summary>What stands in when nobody sets a value.</summary>
    public required Vector4 Default { get; init; }

    public unsafe void Write(GL gl, in PropertyValue value)
    {
        if (value.Object is Matrix4x4[] matrix)
        {
            fixed (Matrix4x4* first = matrix)
                gl.UniformMatrix4(Location, 1, false, (float*)first);
            return;
        }
        Vector4 vector = value.Vector;
        if (vector == _last)
            return;
        _last = vector;
        switch (Type)
        {
            case UniformType.Float:
                gl.Uniform1(Location, vector.X);
                break;
            case UniformType.Int or UniformType.Bool:
                gl.Uniform1(Location, (int)vector.X);
                break;
            case UniformType.FloatVec2:
                gl.Uniform2(Location, vector.X, vector.Y);
                break;
            case UniformType.FloatVec3:
                gl.Uniform3(Location, vector.X, vector.Y, vector.Z);
                break;
            case UniformType.FloatVec4:
                gl.Uniform4(Location, vector.X, vector.Y, vector.Z, vector.W);
                break;
        }
    }
}
