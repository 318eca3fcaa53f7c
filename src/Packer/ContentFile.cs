namespace Packer;

/// <param name="Path">Below the content folder, with forward slashes, in the letter case of the disk.</param>
public sealed record ContentFile(string Path, FileInfo Info)
{
    public byte[] Read() => File.ReadAllBytes(Info.FullName);
}
