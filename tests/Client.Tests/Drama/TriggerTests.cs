/*
 * Checks when a SceneActionTrigger reports to Lua, and which triggers a SceneActionGroup keeps.
 * The constructor makes the player the host player and registers a callback that notes kind and
 * id, such as "2:7". The triggers stand at the origin and the player starts 9 m away, so tests set
 * them off by moving him there and running frames.
 */
using Client.Drama.Triggers;
using Client.Script;
using Engine.Collisions;

namespace Client.Tests.Drama;

public sealed class TriggerTests : IDisposable
{
    private readonly Stage _stage = new();
    private readonly GameObject _player = new("player") { Transform = { Position = new(9f, 0f, 0f) } };

    public TriggerTests()
    {
        // Must come before the script below, which already uses GameUtil.
        GameUtil.Register(_stage.Scripts.L);
        _player.AddComponent<SphereCollider>();
        _stage.Scripts.Run("""
            local manager = GameUtil.GetSceneActionMgr()
            manager.hostPlayer = GameObject.Find("player")
            manager:RegTriggleCallBack4Lua(function(kind, trigger) note(kind .. ":" .. trigger.id) end)
            """);
    }

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(2, 0f, false, false, "2:7 2:7")]
    [InlineData(2, 0f, false, true, "2:7")]
    [InlineData(4, 0f, false, true, "4:7 4:7")]
    [InlineData(0, 0f, false, false, "")]
    [InlineData(2, 1.5f, true, false, "2:7 2:7")]
    public void PlayerSetsOffWhatHeEnters(int kind, float delay, bool atOnce, bool once, string heard)
    {
        // The player comes in twice. With _once kind 2 is heard once, yet kind 4 is heard both
        // times, and kind 0 never. The case with a delay of 1.5 s also has plotTigger set: the
        // whole test takes only 1 s, so hearing it twice shows that the delay was skipped.
        SceneActionTrigger trigger = MakeTrigger(7);
        (trigger.eventOnEnter, trigger.delay, trigger.plotTigger, trigger._once) = ((SceneActionKind)kind, delay, atOnce, once);
        // Stands inside the trigger from the start but isn't the host player, so nothing may be
        // heard of it.
        GameObject stranger = new("stranger");
        stranger.AddComponent<SphereCollider>();
        _stage.Run(0.1f, frames: 2);
        for (int i = 0; i < 2; i++)
        {
            _player.Transform.Position = default;
            _stage.Run(0.1f, frames: 2);
            _player.Transform.Position = new(9f, 0f, 0f);
            _stage.Run(0.1f, frames: 2);
        }
        Assert.Equal(heard, _stage.Heard);
    }

    [Fact]
    public void PlayerWithTwoCollidersStillComesOnce()
    {
        MakeTrigger(7)._once = true;
        // Both colliders enter with the same step, and the action must still come once.
        // MakeTrigger sets no kind, so "2" is the default.
        _player.AddComponent<BoxCollider>();
        _stage.Run(0.1f, frames: 2);
        _player.Transform.Position = default;
        _stage.Run(0.1f, frames: 2);
        Assert.Equal("2:7", _stage.Heard);
    }

    [Fact]
    public void DelayedActionComesOnceAlthoughItsPlaceIsOff()
    {
        SceneActionTrigger trigger = MakeTrigger(1);
        (trigger.delay, trigger._once) = (1.5f, true);
        trigger.FireAction();
        // The collider goes off as soon as the action is fired, while the action itself still
        // waits for its 1.5 s.
        Assert.False(trigger.GetComponent<BoxCollider>()!.Enabled);
        _stage.Run(1f);
        Assert.Equal("", _stage.Heard);
        _stage.Run(1f, frames: 3);
        Assert.Equal("2:1", _stage.Heard);
    }

    [Fact]
    public void GroupKeepsTheFirstOfEachNumber()
    {
        SceneActionTrigger a = MakeTrigger(1), b = MakeTrigger(2);
        GameObject place = new("group");
        // Inactive until the list is filled, so that the group reads the finished list when it
        // wakes.
        place.SetActive(false);
        SceneActionGroup group = place.AddComponent<SceneActionGroup>();
        // The null entry and number 5 without a trigger are passed over silently. Number 3 repeats
        // trigger a and the last entry repeats number 1; each logs an error and is left out, so 1
        // still leads to a.
        group._triggerList = [new() { id = 1, trigger = a }, null, new() { id = 5 }, new() { id = 3, trigger = a }, new() { id = 1, trigger = b }];
        place.SetActive(true);
        Assert.Equal((a, null), (group.GetTrigger(1), group.GetTrigger(3)));
        Assert.Equal(["触发器重复！", "触发器id重复！"], _stage.Scripts.Errors.Select(error => error.Split(' ')[0]));
    }

    private static SceneActionTrigger MakeTrigger(int id)
    {
        SceneActionTrigger trigger = new GameObject("trigger").AddComponent<SceneActionTrigger>();
        trigger._id = id;
        return trigger;
    }
}
