using Engine.Assets;
using Engine.Scene;
using HLVEngine.Patcher;

namespace Packer.Patches;

/// <summary>Makes the update server's folder: the files of content/web, and an archive for each folder of content/patches.</summary>
public static class PatchBuilder
{
    internal const string Project = "isle";

    /// <param name="content">The content folder.</param>
    /// <param name="tree">The files of the shipped version. Those of the updates take their place in it, one version after the other.</param>
    /// <param name="web">The folder to make.</param>
    /// <exception cref="InvalidDataException">A folder of content/patches isn't named after two versions, such as 1.0.0-1.0.1.</exception>
    public static void Refresh(string content, ContentTree tree, string web)
    {
        using World world = new();
        PackFile packer = new GameObject("PackFile").AddComponent<PackFile>();
        packer.projectName = Project;
        string output = packer.GetOutputFolder();
        if (Directory.Exists(output))
            Directory.Delete(output, recursive: true);
        DirectoryInfo patches = new(Path.Join(content, "patches"));
        foreach (DirectoryInfo patch in (patches.Exists ? patches.EnumerateDirectories() : []).OrderBy(folder => new PatchArchiveEntry(folder.Name, "", 0)))
        {
            (packer.version_from, packer.version_to) = (patch.Name.Split('-')[0], patch.Name.Split('-')[1]);
            string work = packer.GetWorkFolder();
            if (Directory.Exists(work))
                Directory.Delete(work, recursive: true);
            foreach (ContentFile file in tree.Replace(patch.FullName))
            {
                (string path, byte[] bytes) = PackageBuilder.Convert(file, tree);
                SafeFile.Write(Path.Join(work, PatchArchive.ContentFolder, path), bytes);
            }
            packer.PackPatch();
        }
        packer.CreateServerVersionTxt();
        string published = Path.Join(web, "patch");
        FolderMirror.Update([Path.Join(content, "web")], web, besides: published);
        FolderMirror.Update([Path.Join(content, "web/patch"), output], published);
    }
}
