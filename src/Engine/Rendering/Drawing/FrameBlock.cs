using System.Reflection;
using System.Text;

namespace Engine.Rendering.Drawing;

/// <summary>Writes the shaders' uniform block "Frame" from <see cref="FrameData"/>, so that both always have the same fields.</summary>
internal static class FrameBlock
{
    /// <summary>What shaders include to get the block.</summary>
    public const string FileName = "frame-data";

    public static string Source { get; } = Write();

    private static string Write()
    {
        StringBuilder text = new("layout(std140) uniform Frame\n{\n");
        FieldInfo[] fields = typeof(FrameData).GetFields();
        Array.Sort(fields, static (one, other) => one.MetadataToken.CompareTo(other.MetadataToken)); // as they were written down
        foreach (FieldInfo field in fields)
        {
            // Other types would need std140's padding in the struct as well.
            string type = field.FieldType == typeof(Matrix4x4) ? "mat4" : field.FieldType == typeof(Vector4) ? "vec4"
                : throw new NotSupportedException($"{field.Name}: the block holds Matrix4x4 and Vector4 only");
            text.Append($"  {type} {field.Name};\n");
        }
        return text.Append("};\n").ToString();
    }
}
