using Engine.Assets;

namespace Packer;

/// <summary>A file of the content folder, as it was when the packer began.</summary>
/// <param name="path">Below the content folder, with forward slashes, in the letter case of the disk.</param>
/// <param name="info">The file itself, also where a link stands in the content folder.</param>
public sealed class ContentFile(string path, FileInfo info)
{
    public string Path => path;

    public FileInfo Info => info;

    /// <summary>Changes whenever the file does, or another one takes its place.</summary>
    public string Stamp => field ??= $"{path} {FileState.Of(info)}";

    /// <summary>The file that a link leads to: only that one's size and time tell of changes. One that leads nowhere stays itself, and is named when it's read.</summary>
    public static FileInfo Follow(FileInfo file) => file.ResolveLinkTarget(returnFinalTarget: true) is FileInfo { Exists: true } target ? target : file;

    public byte[] Read()
    {
        byte[] content = File.ReadAllBytes(info.FullName);
        return path.EndsWith(".json", StringComparison.OrdinalIgnoreCase) ? content[ByteOrderMark.LengthIn(content)..] : content;
    }
}
