using Engine;
using Engine.Assets;
using Packer;

namespace Bench;

/// <summary>What code makes of the sample game, in a folder of its own from which assets are loaded.</summary>
internal sealed class SampleArt : IDisposable
{
    public SampleArt()
    {
        MadeContent.Refresh(Folder);
        BuiltInResources.Mount(Folder);
    }

    public string Folder { get; } = Directory.CreateTempSubdirectory("bench").FullName;

    /// <summary>Puts the isle into the running world.</summary>
    public static void AddIsle()
    {
        Log.Enabled = false; // it misses its materials, which nobody sees here
        BuiltInResources.Load<GameObject>("maps/isle")!.Clone();
        Log.Enabled = true;
    }

    public void Dispose() => Directory.Delete(Folder, recursive: true);
}
