namespace HLVEngine.Patcher;

/// <summary>A file within a 7z file.</summary>
/// <param name="size">Its length in bytes.</param>
/// <param name="checksum">CRC-32; none when the archive doesn't tell.</param>
internal sealed class SevenZipFile(long size, uint? checksum)
{
    public string Name { get; set; } = "";

    public long Size { get; } = size;

    public uint? Checksum { get; set; } = checksum;
}
