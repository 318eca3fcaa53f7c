using System.Collections.Concurrent;
using System.IO.Hashing;
using System.Text;
using Client.Data.Tables;
using Engine.Assets;
using HLVEngine.Packages;

namespace Packer;

/// <summary>Writes the packages whose files have changed since the last time.</summary>
public static class PackageBuilder
{
    /// <summary>Their files are read by path, so they are packed as they are.</summary>
    private static readonly string[] RawPackages = ["configs", "data", "lua", "shaders"];

    /// <returns>The names of the packages that were written.</returns>
    public static List<string> PackChanged(ContentTree content, string target)
    {
        ConcurrentBag<string> packed = [];
        try
        {
            Parallel.ForEach(content.PackageFiles, entry =>
            {
                string file = Path.Join(target, entry.Value), stampFile = file + ".stamp";
                string stamp = StampOf(entry.Key, content);
                if (File.Exists(file) && File.Exists(stampFile) && File.ReadAllText(stampFile) == stamp)
                    return;
                Pack(entry.Key, content, file);
                File.WriteAllText(stampFile, stamp);
                packed.Add(entry.Key);
            });
        }
        catch (AggregateException error) when (error.InnerExceptions.All(inner => inner is ContentException or IOException))
        {
            throw new ContentException(string.Join("\nerror: ", error.InnerExceptions.Select(inner => inner.Message).Distinct()));
        }
        return [.. packed.Order()];
    }

    /// <summary>The path by which the game reads a file, and what it finds there.</summary>
    public static (string Path, byte[] Content) Convert(ContentFile file, ContentTree content)
    {
        string path = file.Path, package = path[..path.IndexOf('/')];
        if (TableBuilder.IsTable(path))
            return (TableBuilder.PackedPath(path), TableBuilder.Build(file));
        return RawPackages.Contains(package) || AssetKinds.Of(path) is null || PackingSettings.Matches(content.Settings.Raw, path)
            ? (path, file.Read())
            : (BundleBuilder.BundlePath(path), BundleBuilder.Build(file, content));
    }

    private static void Pack(string package, ContentTree content, string target)
    {
        using PackageWriter writer = new(target);
        foreach (ContentFile file in content.FilesOf(package))
        {
            (string path, byte[] bytes) = Convert(file, content);
            writer.Add(path[(package.Length + 1)..], bytes);
        }
        writer.Finish();
    }

    /// <summary>Changes whenever the package would: with its files, the settings, the packer, the fields of tables, and the names that assets may refer to.</summary>
    private static string StampOf(string package, ContentTree content)
    {
        StringBuilder stamp = new();
        stamp.AppendLine(typeof(PackageBuilder).Module.ModuleVersionId.ToString());
        stamp.AppendLine($"{ResPackWriter.Version} {PackageWriter.Version}");
        stamp.AppendLine(TablesReflection.Descriptor.SerializedData.ToBase64());
        foreach (string[] patterns in new[] { content.Settings.Split, content.Settings.NeverRelease, content.Settings.Raw })
            stamp.AppendLine(string.Join('|', patterns));
        foreach (ContentFile file in content.FilesOf(package))
            stamp.AppendLine(file.Stamp);
        if (!RawPackages.Contains(package))
            stamp.AppendJoin('\n', content.Paths);
        return System.Convert.ToHexString(XxHash128.Hash(Encoding.UTF8.GetBytes(stamp.ToString())));
    }
}
