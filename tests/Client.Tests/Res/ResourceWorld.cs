/*
 * Sets up what bundle tests need: a world, a fresh temporary folder, and the static file and
 * bundle readers pointed at that folder. Write turns a name, content and dependencies into a
 * bundle file there; Load requests a path through ResourceCache and runs frames until the callback
 * has answered. The reader settings are shared by the whole process, so two instances alive at
 * once would redirect each other.
 */
using System.Text;
using Client.Core.Files;
using Client.Res.Bundles;
using Engine.Assets;

namespace Client.Tests.Res;

/// <summary>A world with a folder of bundles and an empty resource cache.</summary>
public sealed class ResourceWorld : IDisposable
{
    private readonly World _world = new();

    public ResourceWorld()
    {
        NativeFileReader.CloseAllFilePackages();
        for (int layer = 1; layer < 6; layer++)
            NativeFileReader.InitPackageLayer(layer, Folder, readsLooseFiles: false);
        // Of the six layers set up here, layer 0 alone reads loose files, which is what WriteFile
        // creates.
        NativeFileReader.InitPackageLayer(0, Folder, readsLooseFiles: true);
        NativeFileReader.SetReadOnly(0, false);
        BundleFileLoader.CacheDir = Folder + "/split/";
        BundleFileLoader.SetCreateImmediateThreshold(102400);
    }

    public string Folder { get; } = Directory.CreateTempSubdirectory("bundles").FullName;

    public void Dispose()
    {
        _world.Dispose();
        Directory.Delete(Folder, recursive: true);
    }

    public void Write(string path, string name, string content, int flags = 0, int kind = 0, params (string Property, string Path)[] needs)
        => Write(path, name, Encoding.UTF8.GetBytes(content), flags, kind, needs);

    public void Write(string path, string name, byte[] content, int flags = 0, int kind = 0, params (string Property, string Path)[] needs)
    {
        ResPackWriter pack = new();
        pack.Add(name, content);
        using MemoryStream bundle = new();
        // The header with the dependencies has to be saved first, as the pack's bytes are appended
        // right behind it.
        new BundleHeaderReader
        {
            kind = kind,
            flags = flags,
            dependencies = [.. needs.Select(need => new DependencyEntry(need.Property, need.Path))],
        }.Save(bundle);
        bundle.Write(pack.ToBytes());
        WriteFile(path, bundle.ToArray());
    }

    public void WriteFile(string path, byte[] content)
    {
        string file = Path.Join(Folder, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, content);
    }

    public void RunFrames(int count)
    {
        for (int i = 0; i < count; i++)
            _world.RunFrame(0.02f);
    }

    /// <summary>Runs frames until something has happened.</summary>
    public void RunUntil(Func<bool> condition) => Eventually.True(() =>
    {
        // Testing before the frame means a condition that already holds costs no frame.
        if (condition())
            return true;
        _world.RunFrame(0.02f);
        return condition();
    });

    public EngineObject? Load(string path, bool syncIO = false, bool createImmediate = false)
    {
        EngineObject? result = null;
        int answers = 0;
        ResourceCache.LoadAsync(path, syncIO, createImmediate, asset =>
        {
            result = asset;
            answers++;
        });
        RunUntil(() => answers > 0);
        // Three more frames give a second callback time to arrive, which the count of 1 would then
        // reveal.
        RunFrames(3);
        Assert.Equal(1, answers);
        return result;
    }
}
