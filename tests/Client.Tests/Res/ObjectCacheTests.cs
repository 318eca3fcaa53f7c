using Client.Actors.Behaviours;
using Client.Res.Files;
using Client.Res.Parking;
using Client.Tests.Lua;

namespace Client.Tests.Res;

public sealed class ObjectCacheTests : IDisposable
{
    private readonly World _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void ParkedObjectsHideComeBackOldestFirstAndTheOldestGivesWay()
    {
        ResCache cache = ResCache.Instance;
        cache.Init();
        cache.maxCount = 3;
        GameObject[] objects = [.. Enumerable.Range(0, 4).Select(i => new GameObject($"{i}"))];
        foreach (GameObject parked in objects[..3])
        {
            cache.AddResCache("a", parked, null);
            _world.RunFrame(1f);
        }
        Assert.False(objects[0].ActiveInHierarchy);
        Assert.True(objects[0].ActiveSelf);

        cache.AddResCache("b", objects[3], objects[0]);
        Assert.Equal(3, cache.GetCount());
        Assert.False(objects[0].Exists());
        Assert.True(cache.FindResCache("a", out ResCacheItem item));
        Assert.Same(objects[1], item.obj);
        Assert.True(cache.FindResCache("a", out _));
        Assert.False(cache.FindResCache("a", out item));
        Assert.Null(item.obj);

        Assert.Equal(0, cache.UpdateResCache(0));
        cache.maxTime = 5f;
        _world.RunFrame(5f);
        Assert.Equal(0, cache.UpdateResCache(0));
        _world.RunFrame(0.1f);
        Assert.Equal(1, cache.UpdateResCache(1));
        Assert.Equal(0, cache.GetCount());
    }

    [Theory]
    [InlineData(PoolGrowthMode.GrowByOne, 1, new[] { 1, 1, 1, 1 })]
    [InlineData(PoolGrowthMode.GrowDouble, 1, new[] { 1, 2, 1, 4 })]
    [InlineData(PoolGrowthMode.GrowDouble, 5, new[] { 5, 4, 3, 2 })]
    public void PoolGrowsByItsRuleAndSurvivesDestroyedObjects(PoolGrowthMode mode, int initial, int[] freeAfterTake)
    {
        string name = $"pool{mode}{initial}";
        GameObject template = new("template");
        PoolResourceManager.Instance.InitPool(template, name, initial, mode);
        template.DestroyNow();
        int Free() => PoolResourceManager.Instance.GetComponentsInChildren<PoolObject>(includeInactive: true).Count(o => o.poolName == name && o.isPooled);
        Assert.Equal(initial + 1, Free());

        GameObject taken = null!;
        foreach (int free in freeAfterTake)
        {
            taken = PoolResourceManager.Instance.GetObjectFromPool(name, activate: true)!;
            Assert.Equal((free, true, name), (Free(), taken.ActiveInHierarchy, taken.Name));
        }
        PoolResourceManager.Instance.ReturnTransformToPool(taken.Transform);
        PoolResourceManager.Instance.ReturnObjectToPool(taken);
        Assert.Equal(freeAfterTake[^1] + 1, Free());

        foreach (PoolObject pooled in PoolResourceManager.Instance.GetComponentsInChildren<PoolObject>(includeInactive: true))
            pooled.GameObject.DestroyNow();
        Assert.True(PoolResourceManager.Instance.GetObjectFromPool(name, activate: true).Exists());
    }

    /// <summary>As with a list whose panel is destroyed, and opened anew later.</summary>
    [Fact]
    public void PoolStaysSmallWhenItsObjectsGoWithTheirPanels()
    {
        PoolResourceManager pools = PoolResourceManager.Instance;
        pools.InitPool(new("cell"), "cells", 10, PoolGrowthMode.GrowDouble);
        for (int opened = 0; opened < 30; opened++)
        {
            GameObject panel = new("panel");
            for (int i = 0; i < 10; i++)
                pools.GetObjectFromPool("cells", activate: true)!.Transform.SetParent(panel.Transform);
            panel.Destroy();
            _world.RunFrame(0.1f);
        }
        Assert.InRange(pools.GetComponentsInChildren<PoolObject>(includeInactive: true).Length, 1, 25);
    }

    [Fact]
    public void PooledObjectCallsTheScriptTableThatItWasGiven()
    {
        using ScriptHost host = new();
        host.Run("""
            function PoolObjectCreateLuaObj(name, pooled) PoolObject.SetLuaObj(pooled, { name = name }) end
            function PoolObjectDoFunc(self, name, a) done = self.name .. name .. a end
            """);
        PoolResourceManager.Instance.InitPool(new("row"), "rows", 1, PoolGrowthMode.GrowByOne);
        PoolObject row = PoolResourceManager.Instance.GetObjectFromPool("rows", true)!.GetComponent<PoolObject>()!;
        row.LuaDoFunc("RefreshCell", 7);
        Assert.Equal("rowsRefreshCell7", host.Run("return done"));
        Assert.Empty(host.Errors);
    }

    [Fact]
    public void BehaviourGivenBackTwiceServesOneActorOnly()
    {
        HPMoveBehavior motion = new() { Active = false };
        MoveBehaviorCache.Instance.Release(motion);
        MoveBehaviorCache.Instance.Release(motion);
        Assert.Same(motion, MoveBehaviorCache.Instance.Take<HPMoveBehavior>());
        Assert.True(motion.Active);
        Assert.NotSame(motion, MoveBehaviorCache.Instance.Take<HPMoveBehavior>());
    }

    [Fact]
    public void NestedTemplateIsPlacedOnceAndReplaced()
    {
        GameObject template = new("Hat");
        NestedPrefab nested = new GameObject("head").AddComponent<NestedPrefab>();
        nested.prefab = template;
        nested.Generate();
        nested.Generate();
        Assert.Equal((1, "hat"), (nested.Transform.ChildCount, nested.Transform.GetChild(0).GameObject.Name));
        nested.Clear();
        Assert.Equal((0, false), (nested.Transform.ChildCount, nested.generated));
    }

    [Fact]
    public void TextureSizesKeepTheirOrderAndTheLastOneOfAnId()
    {
        TextureSizeTable table = new();
        table.table[5] = new() { resId = 5, size = new(1.5f, 2f) };
        table.table[2] = new() { resId = 2 };
        table.ToStoredForm();
        Assert.Equal("""{"resId":2,"size":{"x":0,"y":0}}""", table.jsonStrList[0]);
        table.jsonStrList.Add("""{"resId":2,"size":{"x":9,"y":8}}""");
        table.FromStoredForm();
        Assert.Equal((9f, 1.5f), (table.table[2].size.X, table.table[5].size.X));

        GameObject holder = new("holder");
        holder.AddComponent<SizeHolder>().sizes.table[3] = new() { resId = 3 };
        Assert.True(holder.Clone().GetComponent<SizeHolder>()!.sizes.table.ContainsKey(3));
    }

    private sealed class SizeHolder : Component
    {
        public TextureSizeTable sizes = new();
    }
}
