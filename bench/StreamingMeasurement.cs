using System.Diagnostics;
using Client.Worlds.MapData;
using Client.Worlds.Streaming;

namespace Bench;

/// <summary>Somebody rides through a large map, and every frame asks what is to be loaded and unloaded around them.</summary>
public sealed class StreamingMeasurement : Measurement
{
    private const int Entries = 20_000;
    private const int Frames = 3000;
    private const float FrameTime = 0.033f;
    private const float Speed = 20f; // metres a second

    public override void Run(Report report)
    {
        using World world = new();
        GameObject map = new("map");
        MapDynLoadSavingData data = map.AddComponent<MapDynLoadSavingData>();
        (data.minMapPos, data.maxMapPos) = (Vector3.Zero, new(3000f, 100f, 3000f));
        Random random = new(1);
        data.dynamicLoadDatas = [.. Enumerable.Range(0, Entries).Select(_ => new DynamicLoadData
        {
            boundCenter = new(random.NextSingle() * 3000f, 0f, random.NextSingle() * 3000f),
            boundSize = Vector3.One,
        })];
        SceneQuadtree.Init(map, default, 150f, 160f);

        for (int i = 0; i < 10; i++) // warm-up
            Ride(world);
        (double average, double longest) = (double.MaxValue, double.MaxValue);
        for (int round = 0; round < 10; round++) // the best of them, since disturbances only ever add time
        {
            (double roundAverage, double roundLongest) = Ride(world);
            (average, longest) = (Math.Min(average, roundAverage), Math.Min(longest, roundLongest));
        }
        report.Print($"frame of a ride among {Entries:N0} streamed things", $"{average:0.0} us", "50 us");
        report.Print("its longest frame", $"{longest:0.0} us", "50 us");
    }

    /// <summary>There and back again, so that the next ride starts where this one ends.</summary>
    /// <returns>Microseconds of a frame.</returns>
    private static (double Average, double Longest) Ride(World world)
    {
        double all = 0, longest = 0;
        for (int frame = 0; frame < Frames; frame++)
        {
            world.RunFrame(FrameTime);
            float distance = 500f + Math.Min(frame, Frames - frame) * FrameTime * Speed * 0.7f; // on each axis
            long start = Stopwatch.GetTimestamp();
            SceneQuadtree.Update(new(distance, 0f, distance));
            SceneQuadtree.GetSwapInQueueObjs();
            SceneQuadtree.GetSwapOutQueueObjs();
            double time = Stopwatch.GetElapsedTime(start).TotalMicroseconds;
            all += time;
            longest = Math.Max(longest, time);
        }
        return (all / Frames, longest);
    }
}
