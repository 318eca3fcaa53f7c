/*
 * Checks the three ways loot moves: DropSim's pooled drops, DropRewardCaster's jumping rewards and
 * DropAnmation's thrown bodies. The constructor's script registers two prefabs and an end callback
 * that notes each arrival, and wraps the long Spwan call as spray, so that tests vary just batch,
 * items and target. Tests then run frames and look at the active children of DropSim, at what was
 * heard and at the script errors. Prefabs must be registered before a spray can use their ids.
 */
using Client.Skills.Drops;
using Client.Tests.Actors;
using Engine.Collisions;

namespace Client.Tests.Skills.Drops;

public sealed class DropTests : IDisposable
{
    private readonly ActorWorld _world = new();

    public DropTests() => _world.Scripts.Run("""
        drops = GameUtil.GetDropSim()
        drops:AddPrefab(7, GameObject.GameObject("coin"))
        drops:AddPrefab(8, GameObject.GameObject("gem"))
        drops:RegOnSimEnd4Lua(function(value, isLast) note(value .. (isLast and "!" or "")) end)
        function spray(batch, items, target) drops:Spwan(v(3, 9, 0), target, 2, 1, 2, 6, 8, 0.1, batch, 0.3, 5, items) end
        """);

    /// <summary>
    /// Finished drops stay children of DropSim but inactive, so only the active ones count as
    /// shown. The array is a snapshot.
    /// </summary>
    private static Transform[] Shown => [.. DropSim.instatnce.Transform.Children.ToArray().Where(drop => drop.GameObject.ActiveSelf)];

    public void Dispose() => _world.Dispose();

    [Fact]
    public void DropsBounceRestAndFlyToTheirReceiver()
    {
        // The items are pairs of id and count: two of 7 and one of 8. A batch of 2 shows two at
        // once and leaves the third for later.
        _world.Scripts.Run("spray(2, { 7, 2, 8, 1 }, actor.Transform)");
        Assert.Equal(2, Shown.Length);
        _world.Run(0.02f, frames: 10);
        Assert.Equal(3, Shown.Length);
        Assert.All(Shown, drop => Assert.InRange(drop.Position.Y, 2f, 3f));
        // An object's name starts with its prefab id, followed by an underscore.
        Assert.Equal(["7", "7", "8"], Shown.Select(drop => drop.Name.Split('_')[0]).Order());
        _world.Run(0.02f, frames: 200);
        // One note for each of the three drops, with the mark of the last on just one. Sorting
        // makes the comparison independent of the order of arrival.
        Assert.Equal("5 5 5!", string.Join(' ', _world.Heard.Split(' ').Order()));
        Assert.Empty(Shown);

        int made = DropSim.instatnce.Transform.ChildCount;
        _world.Scripts.Run("spray(9, { 7, 2 }, actor.Transform)"); // those of before serve again
        // Two drops are shown and the child count hasn't grown, so both came from the pool.
        Assert.Equal((2, made), (Shown.Length, DropSim.instatnce.Transform.ChildCount));
        Assert.Empty(_world.Scripts.Errors);
    }

    [Theory]
    [InlineData("2, { 7, 2, 8 }, actor.Transform", 0, "假掉落参数错误")]
    [InlineData("0, { 7, 2 }, actor.Transform", 0, null)]
    [InlineData("9, { 7, 0, 8, -3 }, actor.Transform", 0, null)]
    [InlineData("9, { 7, 1, 6, 1 }, actor.Transform", 1, "找不到预设资源：6")]
    [InlineData("9, { 7, 1 }, nil", 1, null)]
    public void UselessSpraysLeaveNothingBehind(string arguments, int shown, string? error)
    {
        // A list of odd length is refused as a whole, whereas an unknown id costs only its own
        // drops: 7 still appears beside the missing 6. A batch or count of zero or less gives
        // nothing and no error.
        _world.Scripts.Run($"spray({arguments})");
        Assert.Equal(shown, Shown.Length);
        // Losing the receiver ends the drops without calling the end callback, as the empty notes
        // below show.
        _world.Scripts.Run("actor:Destroy()");
        _world.Run(0.1f, frames: 3);
        Assert.Empty(Shown);
        Assert.Equal("", _world.Heard);
        Assert.Equal(error is null ? [] : [error], _world.Scripts.Errors);
    }

    [Fact]
    public void WrongNumberOfDropsTakesNoMemory()
    {
        // Two billion drops are asked for in batches of one. Staying under 10 MB means they can't
        // be listed in advance; even one byte for each would be far too much.
        long before = GC.GetAllocatedBytesForCurrentThread();
        _world.Scripts.Run("spray(1, { 7, 2000000000 }, actor.Transform)");
        Assert.Single(Shown);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 10_000_000);
    }

    [Fact]
    public void OnlySomeObjectsAreKept()
    {
        // Of three finished drops one is kept, as cacheCount says, and the others are destroyed.
        _world.Scripts.Run("drops.cacheCount = 1 spray(9, { 7, 3 }, actor.Transform)");
        _world.Run(0.02f, frames: 200);
        Assert.Equal(1, DropSim.instatnce.Transform.ChildCount);
        // Clearing also forgets the registered prefabs, hence the error for 7 at the next spray.
        // The frame after it lets the pooled objects go.
        _world.Scripts.Run("drops:CacheClear()");
        _world.Run(0.02f);
        Assert.Equal(0, DropSim.instatnce.Transform.ChildCount);
        _world.Scripts.Run("spray(1, { 7, 1 }, actor.Transform)");
        Assert.Equal(["找不到预设资源：7"], _world.Scripts.Errors);
    }

    [Fact]
    public void RewardsJumpAroundAndThenGoToTheirTarget()
    {
        GameObject item = new("item"), lost = new("lost"), gone = new("gone");
        gone.DestroyNow();
        _world.Scripts.Run("""
            local caster = GameObject.GameObject('chest'):AddComponent('DropRewardCaster')
            caster.GameObject.Position = v(20, 0, 0)
            caster.target, caster.callback_over = actor, function(item) note(item.Name) end
            """);
        // One reward is destroyed before the start and one in flight. Neither may stop the third,
        // and neither reaches callback_over.
        GameObject.Find("chest")!.GetComponent<DropRewardCaster>()!.Do([gone, lost, item]);
        _world.Run(0.05f);
        Assert.True(item.Transform.Position.Y > 0.5f);
        lost.Destroy(); // on its way
        _world.Run(0.05f, frames: 12);
        Assert.InRange(item.Transform.Position.X, 17f, 22f);
        Assert.Equal(0f, item.Transform.Position.Y, 0.001f);
        _world.Run(0.1f, frames: 13);
        Assert.Equal("item", _world.Heard);
        // A reward is destroyed once it has arrived and been reported.
        Assert.False(item.Exists());
    }

    [Fact]
    public void ThrownBodiesBounceAsScriptsSay()
    {
        _world.Scripts.Run("""
            ground, ball, mark = GameObject.GameObject('ground'), GameObject.GameObject('ball'), GameObject.GameObject('mark')
            ground:AddComponent('MeshCollider') ball:AddComponent('RigidBody')
            local throw = ball:AddComponent('DropAnmation')
            throw.ground, throw.go, throw.bindObj, throw.bounciness, throw.height = ground, ball, mark, 0.5, 3
            """);
        _world.Run(0.02f, frames: 5);
        // The bounciness set on the script ends up in the material of the ground's collider, not
        // on the ball.
        Assert.Equal(0.5f, GameObject.Find("ground")!.GetComponent<MeshCollider>()!.Material.Bounciness);
        // The mark has no body of its own, so its height must come from being bound to the ball.
        Assert.InRange(GameObject.Find("mark")!.Transform.Position.Y, 0.1f, 0.3f);
    }
}
