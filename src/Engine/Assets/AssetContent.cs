namespace Engine.Assets;

/// <summary>What the reader of an asset kind gets: the stored bytes, and a way to the assets that they refer to.</summary>
/// <param name="Path">The asset's name, for messages and for <see cref="EngineObject.Name"/>.</param>
/// <param name="Bytes">Valid until the asset has been read.</param>
/// <param name="Find">Finds another asset by path and class; none when it is missing.</param>
public sealed record AssetContent(string Path, ReadOnlyMemory<byte> Bytes, Func<string, Type, EngineObject?> Find)
{
    /// <summary>The file name without folder and extensions.</summary>
    public string ShortName
    {
        get
        {
            string file = System.IO.Path.GetFileName(Path);
            return file.IndexOf('.') is > 0 and int end ? file[..end] : file;
        }
    }

    public T? Load<T>(string path) where T : EngineObject => (T?)Find(path, typeof(T));
}
