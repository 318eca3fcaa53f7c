using HLVEngine.Patcher;
using Packer.Walking;

namespace Packer.Patches;

/// <summary>Makes the archives of updates and expansion packs, unless the files are the same as at the last time: one of 500 MB takes minutes.</summary>
internal static class ArchiveBuilder
{
    /// <param name="folder">Has the files that the archive brings.</param>
    /// <param name="content">Gets these files in the place of older ones.</param>
    /// <param name="grounds">Has made the grounds of the older ones. The archive brings those that change.</param>
    /// <exception cref="ContentException">Names all that is wrong; the archive stays as it was.</exception>
    public static void Refresh(string archive, string from, string to, string folder, ContentTree content, GroundBuilder grounds)
    {
        Mistakes mistakes = new();
        List<ContentFile> files = content.Replace(folder);
        mistakes.Gather(() => files.AddRange(grounds.Refresh(content, Path.GetFileName(folder))));
        MadeFile made = new(archive, PackFile.GetStampFile(archive), $"{PackageBuilder.Program} {typeof(PatchArchive).Module.ModuleVersionId}");
        PackingList list = new(files, content, made, mistakes);
        if (list.IsMade && !mistakes.Any)
            return;
        foreach (PackingItem item in list.Items)
            mistakes.Gather(() => item.Convert());
        mistakes.ThrowIfAny();
        Dictionary<string, PackingItem> items = list.Items.ToDictionary(item => item.Path);
        PackFile.Pack(new(from, to, PatchBuilder.Project, items.Keys), path => items[path].Convert(), archive);
        list.Note();
    }
}
