using System.Text.Json;
using System.Text.Json.Nodes;
using Engine.Rendering.Meshes;
using Packer.Painting;

namespace Packer;

/// <summary>Takes the art that is made by code, in the form of a content folder.</summary>
internal sealed class MadeFolder(string root)
{
    private static readonly JsonSerializerOptions Indented = new() { WriteIndented = true };

    public void Add(string path, byte[] content) => File.WriteAllBytes(PathOf(path), content);

    public void Add(string path, Picture picture) => Add(path, picture.ToPng());

    public void Add(string path, Mesh mesh) => Add(path, MeshFile.Write(mesh));

    public void Add(string path, JsonObject description) => Add(path, JsonSerializer.SerializeToUtf8Bytes(description, Indented));

    /// <summary>Where a file will lie, its folder made; for programs that write it themselves.</summary>
    public string PathOf(string path)
    {
        string file = Path.Join(root, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        return file;
    }
}
