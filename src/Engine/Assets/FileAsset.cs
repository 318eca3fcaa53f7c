using System.Text;

namespace Engine.Assets;

/// <summary>A file that is kept as it is: text, a table, or bytes of whatever meaning.</summary>
[ForScripts]
[method: NotForScripts]
public sealed class FileAsset(ReadOnlyMemory<byte> content) : EngineObject
{
    /// <summary>A copy of the content.</summary>
    public byte[] Bytes => content.ToArray();

    /// <summary>The content as UTF-8 text.</summary>
    public string Text => field ??= Encoding.UTF8.GetString(content.Span).TrimStart('\uFEFF');

    internal static FileAsset Read(AssetContent content) => new(content.Bytes.ToArray());
}
