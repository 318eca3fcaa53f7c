using System.Diagnostics;
using Client.Core.Files;
using Client.Res.Bundles;
using Engine.Assets;
using Engine.Rendering.Textures;
using HLVEngine.Packages;

namespace Bench;

/// <summary>Loads assets the way scripts do: from a package, through the cache, beside running frames.</summary>
public sealed class ResourceMeasurement : Measurement
{
    private const int Count = 1000;
    private const float FrameBudget = 0.005f; // seconds of a frame that loading may take

    public override void Run(Report report)
    {
        using World world = new();
        string folder = Directory.CreateTempSubdirectory("bench").FullName;
        try
        {
            WritePackage(Path.Join(folder, "arts.png"));
            NativeFileReader.InitPackageLayer(0, folder, readsLooseFiles: false);
            NativeFileReader.OpenFilePackage(0, "arts.png", "arts");
            BundleFileLoader.SetCreateImmediateThreshold(102400);

            LoadAll(world, limit: 0f); // warm-up
            ResourceCache.Clear();
            EngineObject?[] kept = new EngineObject?[Count];
            (double cold, _) = LoadAll(world, limit: 0f, kept);
            report.Print("assets loaded per second, cold", $"{Count / cold:N0}");
            (double cached, _) = LoadAll(world, limit: 0f);
            report.Print("assets loaded per second, cached", $"{Count / cached:N0}");
            GC.KeepAlive(kept);
            double longest = double.MaxValue; // the best of several rounds, since disturbances only ever add time
            for (int round = 0; round < 5; round++)
            {
                ResourceCache.Clear();
                longest = Math.Min(longest, LoadAll(world, FrameBudget).LongestFrame);
            }
            report.Print("longest frame while 1,000 assets load, limit 5 ms", $"{longest * 1000:0.0} ms", "5 ms + one asset");
        }
        finally
        {
            NativeFileReader.CloseAllFilePackages();
            Directory.Delete(folder, recursive: true);
        }
    }

    private static (double Seconds, double LongestFrame) LoadAll(World world, float limit, EngineObject?[]? keep = null)
    {
        BundleFileLoader.SetLoadTimeLimit(limit);
        int waiting = Count;
        double longest = 0;
        Stopwatch all = Stopwatch.StartNew();
        for (int i = 0; i < Count; i++)
        {
            int index = i;
            ResourceCache.LoadAsync(PathOf(i), syncIO: false, createImmediate: false, asset =>
            {
                waiting -= asset is null ? 0 : 1;
                keep?[index] = asset;
            });
        }
        while (waiting > 0)
        {
            long start = Stopwatch.GetTimestamp();
            world.RunFrame(0.016f);
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalSeconds);
        }
        return (all.Elapsed.TotalSeconds, longest);
    }

    /// <summary>Pictures of different sizes, and every tenth so big that it is created over several frames.</summary>
    private static void WritePackage(string file)
    {
        Random random = new(1);
        byte[][] pictures = [.. new[] { 32, 64, 128, 256 }.Select(size => Paint(size, random))];
        using PackageWriter writer = new(file);
        for (int i = 0; i < Count; i++)
        {
            ResPackWriter pack = new();
            pack.Add($"{i}.png", pictures[i % 10 == 0 ? 3 : i % 3]);
            using MemoryStream bundle = new();
            new BundleHeaderReader().Save(bundle);
            bundle.Write(pack.ToBytes());
            writer.Add($"{i}.png.qvrext", bundle.ToArray());
        }
        writer.Finish();
    }

    private static byte[] Paint(int size, Random random)
    {
        Texture2D picture = new(size, size);
        random.NextBytes(picture.Bytes);
        return picture.EncodeToPng();
    }

    private static string PathOf(int i) => $"arts/{i}.png.qvrext";
}
