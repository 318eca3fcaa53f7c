using System.IO.Hashing;
using System.Text;
using Client.Data.Tables;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Packer;

/// <summary>Turns a table that people write into the one that the game reads: "Skill.table.json" into "Skill.bin".</summary>
/// <remarks>The text is a list of rows; their fields stand in tables.proto.</remarks>
public static class TableBuilder
{
    private const string TextEnding = ".table.json";

    /// <summary>Changes with the fields of any table.</summary>
    public static string Fields { get; } = Convert.ToHexString(XxHash128.Hash(TablesReflection.Descriptor.SerializedData.Span));

    public static bool IsTable(string path) => path.EndsWith(TextEnding, StringComparison.OrdinalIgnoreCase);

    public static string PackedPath(string path) => path[..^TextEnding.Length] + ".bin";

    /// <exception cref="ContentException">There is no such table, or a row is wrong.</exception>
    public static byte[] Build(ContentFile file)
    {
        string name = Path.GetFileName(file.Path)[..^TextEnding.Length];
        MessageDescriptor table = TablesReflection.Descriptor.FindTypeByName<MessageDescriptor>(name + "Config")
            ?? throw new ContentException($"{file.Path}: tables.proto lacks the table, \"message {name}Config {{ repeated {name} items = 1; }}\"");
        return ContentException.NameDamaged(
            file.Path, () => JsonParser.Default.Parse($"{{ \"items\": {Encoding.UTF8.GetString(file.Read())} }}", table).ToByteArray());
    }
}
