using System.Collections.Concurrent;
using HLVEngine.Navigation;

namespace HLVEngine.Tests.Navigation;

public sealed class GroundFileTests : IDisposable
{
    private readonly TempFolder _folder = new();
    private readonly NavigationModule _ground = new();
    private readonly ConcurrentQueue<string> _messages = [];

    public GroundFileTests() => LibraryLog.exp_init_EngineLog((_, text) =>
    {
        if (text.Contains(_folder.Path)) // other tests run at the same time
            _messages.Enqueue(text);
    });

    public void Dispose()
    {
        LibraryLog.exp_init_EngineLog(null);
        _folder.Dispose();
    }

    [Fact]
    public void MapOpensWithItsObstaclesAndCells()
    {
        string map = Write("map", GroundFile.Write(TestGround.Draw("...", ".#."))), obstacles = Path.Join(_folder.Path, "obstacles");
        Assert.True(_ground.mapload_bin(map));
        Assert.Equal(10 * 9, _ground.get_vb_size());
        _ground.addboxobstacle(new(2f, 0f, 0f), new(3f, 1f, 1f));
        _ground.saveObstaclesAll(obstacles);
        Assert.True(_ground.mapload_bin(map));
        Assert.True(_ground.is_valid_point(2.5f, 0f, 0.5f));
        Assert.True(_ground.maploadob_bin(obstacles));
        _ground.updateobstacle();
        Assert.False(_ground.is_valid_point(2.5f, 0f, 0.5f));

        // The cells, a metre each: 110 and 101.
        Assert.Equal("##-#-#-", string.Concat(new[] { 0f, 1.9f, 2f, 0f, 1f, 2f, 3f }.Select((x, i) => _ground.exp_GetPixel(x, i / 3) ? '#' : '-')));
        Assert.False(_ground.exp_GetPixel(-0.1f, 0f) || _ground.exp_GetPixel(float.NaN, 0f) || _ground.exp_GetPixel(0f, 1e9f));
        Assert.Empty(_messages);
    }

    [Fact]
    public void DamagedMapLeavesNoGroundAndAMessage()
    {
        byte[] sound = GroundFile.Write(TestGround.Draw("...", ".#."));
        for (int i = 0; i <= sound.Length; i++)
        {
            byte[] damaged = i == sound.Length ? [] : [.. sound.Take(i), (byte)~sound[i], .. sound.Skip(i + 1)];
            Assert.Throws<InvalidDataException>(() => GroundFile.Read(damaged));
            Assert.Throws<InvalidDataException>(() => GroundFile.Read(sound.AsSpan(0, i == sound.Length ? 1 : i)));
        }
        GroundMap map = GroundFile.Read(sound);
        Assert.Throws<InvalidDataException>(() => GroundFile.Read(GroundFile.Write(map with { Points = [new(1e30f), .. map.Points.Skip(1)] })));
        Assert.Throws<InvalidDataException>(() => GroundFile.Read(GroundFile.Write(map with { BodyRadius = float.NaN })));
        Assert.True(_ground.mapload_bin(Write("map", sound)));
        Assert.False(_ground.mapload_bin(Write("map", sound[..^1])));
        Assert.False(_ground.is_valid_point(1f, 0f, 1f));
        Assert.False(_ground.maploadob_bin(Write("obstacles", "[[1,2,3]]"u8.ToArray())));
        Assert.Equal(2, _messages.Count);
    }

    /// <summary>With a list for each cell of a fine grid, this would take all memory.</summary>
    [Fact]
    public void TrianglesOverEachOtherCostNoMoreThanOthers()
    {
        const int count = 50_000;
        GroundMap one = TestGround.Draw("...");
        int[] triangles = [.. Enumerable.Range(0, count).SelectMany(_ => one.Triangles[..3])];
        long before = GC.GetAllocatedBytesForCurrentThread();
        Assert.True(_ground.mapload_bin(Write("map", GroundFile.Write(one with { Triangles = triangles }))));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 200_000_000);
    }

    private string Write(string name, byte[] content)
    {
        string path = Path.Join(_folder.Path, name);
        File.WriteAllBytes(path, content);
        return path;
    }
}
