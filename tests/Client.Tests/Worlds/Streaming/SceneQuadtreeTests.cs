using Client.Worlds.MapData;
using Client.Worlds.Streaming;

namespace Client.Tests.Worlds.Streaming;

/// <summary>A map of 400 by 400 metres with an object at each corner, one beyond, one in the middle, and special ones there.</summary>
public sealed class SceneQuadtreeTests : IDisposable
{
    private static readonly Vector3 Middle = new(200f, 0f, 200f);

    private readonly World _world = new();

    public SceneQuadtreeTests()
    {
        GameObject map = new("map");
        MapDynLoadSavingData data = map.AddComponent<MapDynLoadSavingData>();
        (data.minMapPos, data.maxMapPos) = (Vector3.Zero, new(400f, 50f, 400f));
        data.dynamicLoadDatas =
        [
            Entry(0f, 0f), Entry(400f, 0f), Entry(0f, 400f), Entry(400f, 400f), Entry(430f, 410f),
            Entry(200f, 200f), Entry(200f, 200f, DynamicObjType.MapAnimItem), Entry(200f, 200f, DynamicObjType.Uncounted),
        ];
        _world.RunFrame(2.5f);
        Assert.False(SceneQuadtree.Init(new("no map"), default, 90f, 100f));
        Assert.True(SceneQuadtree.Init(map, default, 90f, 100f));
    }

    public void Dispose()
    {
        (QuadTreeSettings.LoadRadius, QuadTreeSettings.UnloadRadius) = (150f, 160f);
        _world.Dispose();
    }

    [Theory]
    [InlineData(10f, 10f, new[] { 1 })]
    [InlineData(390f, 10f, new[] { 2 })]
    [InlineData(10f, 390f, new[] { 3 })]
    [InlineData(390f, 390f, new[] { 4, 5 })] // also what lies on the edge or beyond it
    [InlineData(200f, 200f, new[] { 6 })]
    [InlineData(500f, 200f, new int[0])]
    public void WhatIsNearIsHeldAlsoAtTheEdges(float x, float z, int[] expected)
    {
        Go(new(x, 0f, z));
        Assert.Equal(expected, SceneQuadtree.GetHoldingLeavesObjs().Order());
    }

    [Fact]
    public void ObjectsAreLoadedAndUnloadedOnceEach()
    {
        Go(Middle);
        Assert.Equal([6, 8], SceneQuadtree.GetSwapInQueueObjs().Order());
        Assert.Empty(SceneQuadtree.GetSwapOutQueueObjs());
        Assert.Empty(SceneQuadtree.GetSwapInQueueObjs());
        Go(Vector3.Zero);
        Assert.Equal([1], SceneQuadtree.GetSwapInQueueObjs());
        Assert.Equal([6, 8], SceneQuadtree.GetSwapOutQueueObjs().Select(item => item.gridIndex).Order());
        Assert.Empty(SceneQuadtree.GetSwapOutQueueObjs());
    }

    [Fact]
    public void WhatComesBackIntoRangeIsNotUnloaded()
    {
        Go(Middle);
        Go(Vector3.Zero);
        Go(Middle);
        Assert.Equal([1], SceneQuadtree.GetSwapOutQueueObjs().Select(item => item.gridIndex));
        Assert.Equal([6], SceneQuadtree.GetHoldingLeavesObjs());
    }

    private static DynamicLoadData Entry(float x, float z, DynamicObjType type = DynamicObjType.Default)
        => new() { objType = type, boundCenter = new(x, 0f, z) };

    private void Go(Vector3 position)
    {
        _world.RunFrame(3.1f);
        SceneQuadtree.Update(position);
    }
}
