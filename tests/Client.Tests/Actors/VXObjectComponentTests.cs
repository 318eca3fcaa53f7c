/*
 * Checks the behaviours, timers and regions that scripts attach to an actor: when their callbacks
 * come, with which reason, and that nothing of the scripts is held afterwards. Tests run Lua
 * through Run, advance the world and read _world.Heard, which empties on reading. A reason of 0
 * means replaced or removed, 1 means finished. Tests for leaks put functions in a Lua table with
 * weak keys, destroy the actor and collect garbage; what is still in the table then is held by
 * something else.
 */
using Client.Actors.Behaviours;

namespace Client.Tests.Actors;

public sealed class VXObjectComponentTests : IDisposable
{
    private readonly ActorWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void EveryEndIsToldOnceWithItsReason()
    {
        Run("GameUtil.AddTurnBehavior(actor, v(1, 0, 0), 180, hears('first'))");
        // The last number is a duration here and a speed in AddTurnBehavior: after 0.25 of 0.5
        // seconds, 45 of the 90 degrees are done. The height of 9 must not tilt the actor, which
        // ends up looking along x.
        Run("GameUtil.AddTurnBehavior2(actor, v(1, 9, 0), 0.5, hears('second'))");
        Assert.Equal("first0", _world.Heard);
        _world.Run(0.25f);
        Assert.Equal(45f, VectorMath.Angle(Axis.Forward, _world.Body.Forward), 0.1f);
        Assert.Equal("", _world.Heard);
        _world.Run(0.25f, frames: 3);
        Assert.Equal(0f, Vector3.Distance(Axis.Right, _world.Body.Forward), 0.001f);
        Assert.Equal("second1", _world.Heard);

        // The second removal finds nothing to remove and must not tell the end again.
        Run("GameUtil.AddTurnBehavior(actor, v(0, 0, 1), 9, hears('third')) GameUtil.RemoveBehavior(actor, 2) GameUtil.RemoveBehavior(actor, 2)");
        Assert.Equal("third0", _world.Heard);
        // A turn without speed would never get there, so it has to finish at once and not stay on
        // the actor.
        Run("GameUtil.AddTurnBehavior(actor, v(0, 0, 1), 0, hears('sudden'))"); // no speed at all
        _world.Run(0.25f);
        Assert.Equal("sudden1", _world.Heard);
    }

    [Fact]
    public void ClearedBehavioursReleaseTheirFunctionsUntold()
    {
        Run("kept = setmetatable({}, { __mode = 'k' })");
        // The first function is cleared, the second is replaced by the third, and the third is
        // still in use when the actor is destroyed. Only the replacement tells an end, so called
        // is heard once.
        for (int i = 0; i < 3; i++)
        {
            Run("local f = function() note('called') end kept[f] = true GameUtil.AddTurnBehavior(actor, v(1, 0, 0), 1, f)");
            if (i == 0)
                Run("GameUtil.ClearAllBehavior(actor)");
        }
        _world.Actor.GameObject.DestroyNow();
        Assert.Equal("called", _world.Heard); // by the one that was replaced
        Assert.Equal("nil", Run("collectgarbage() collectgarbage() return next(kept)"));
    }

    [Theory]
    [InlineData("GameUtil.AddTimer(asleep, 9, true, heard, given)")]
    [InlineData("GameUtil.AddTurnBehavior(asleep, v(1, 0, 0), 1, heard)")]
    [InlineData("GameUtil.AddGlobalTimer(9, true, nil, given)")]
    [InlineData("GlideUtils.ShakePosition(nil, 1, 9, heard)")]
    public void ActorsThatNeverWokeAndRefusedCallsKeepNothingOfTheScripts(string call)
    {
        // The object is inactive before it gets its component and is destroyed that way, so it
        // can't rely on having woken to clean up. The function pcall lets the chunk go on to the
        // destruction when a call is refused. The locals end with the chunk, and then kept alone
        // still knows the table and the function.
        Run($$"""
            kept = setmetatable({}, { __mode = 'k' })
            local asleep, given, heard = GameObject.GameObject('asleep'), {}, function() return kept end
            kept[given], kept[heard] = true, true
            asleep:SetActive(false)
            GameUtil.AddVXObjectComponent(given, asleep, false)
            pcall(function() {{call}} end)
            asleep:DestroyNow()
            """);
        Assert.Equal("nil", Run("collectgarbage() collectgarbage() return next(kept)"));
    }

    [Fact]
    public void WhoeverIsGoneTellsNothingMore()
    {
        // Both timers are due in the same frame, and the one called first destroys the actor. The
        // other timer, the region and the flight must then stay silent.
        Run("""
            GameUtil.AddRegion(actor, 1, -1, -1, 1, 1)
            GameUtil.AddFlyMoveBehavior(actor, v(9, 0, 0), 1, hears('arrived'))
            for i = 1, 2 do GameUtil.AddTimer(actor, 0.1, true, function() note('timer') actor:Destroy() end) end
            """);
        _world.Run(0.2f);
        Assert.Equal("timer", _world.Heard);
    }

    [Fact]
    public void AnEndMayStartTheNextOfItsKind()
    {
        Run("""
            function again(reason) note(reason) if reason == 0 then GameUtil.AddTurnBehavior(actor, v(0, 0, -1), 90, hears('last')) end end
            GameUtil.AddTurnBehavior(actor, v(1, 0, 0), 90, again)
            GameUtil.AddTurnBehavior(actor, v(-1, 0, 0), 90, hears('between'))
            """);
        // Adding the second turn ends the first with 0, whose callback asks for a third. That one
        // replaces the second, so between is told 0 as well and last remains.
        Assert.Equal("0 between0", _world.Heard);
        // Turning from z to its opposite is 180 degrees, which takes two seconds at 90 a second.
        _world.Run(1f, frames: 2);
        Assert.Equal("last1", _world.Heard);
        Assert.Null(_world.Actor.GetBehavior<TurnBehavior>());
    }

    [Fact]
    public void AMoveStartsFromWhereTheEndOfTheLastOneHasPutTheActor()
    {
        Run("""
            GameUtil.AddFlyMoveBehavior(actor, v(0, 0, 9), 1, function() actor.Position = v(10, 0, 0) end)
            GameUtil.AddFlyMoveBehavior(actor, v(10, 0, 4), 1, hears('there'))
            """);
        _world.Run(1f);
        // The callback of the replaced flight moves the actor to x = 10 before the new one begins.
        // A start read any earlier would lead from the origin and miss (10, 0, 1).
        Assert.Equal(new Vector3(10f, 0f, 1f), _world.Body.Position);
        _world.Run(1f, frames: 3);
        Assert.Equal((new Vector3(10f, 0f, 4f), "there1"), (_world.Body.Position, _world.Heard));
    }

    [Fact]
    public void RegionsAreToldWhenTheyChange()
    {
        Run("GameUtil.AddRegion(actor, 1, 0, 0, 10, 10) GameUtil.AddRegion(actor, 2, 5, 5, 15, 15)");
        foreach (float position in new[] { 7f, 8f, 10f, 20f, 20f })
        {
            _world.Body.Position = new(position, 3f, position);
            _world.Run(0.1f);
        }
        // At 7 both regions contain the actor and the first one counts; at 8 nothing changes. The
        // upper border lies outside, so 10 belongs to region 2, and 20 to none, told once as -1.
        Assert.Equal("1 2 -1", _world.Heard);
        _world.Actor.OnClick();
        Assert.Equal("true", _world.Heard);
    }

    [Fact]
    public void TheWayToThePlayerIsMeasuredOnTheGround()
    {
        Run("host = GameObject.GameObject('host') GameUtil.AddVXObjectComponent({}, host, true) host.Position = v(3, 50, 4)");
        _world.Run(0.1f);
        Run("GameUtil.CalcDistToHost(actor) GameUtil.CalcDistToHost(host)");
        // From the origin to (3, 50, 4) the level distance is the root of 9 + 16, which is 5; the
        // height of 50 must not count. Measuring the host itself must leave this actor's value
        // alone.
        Assert.Equal("5", Run("return script.m_DistToHost"));
    }

    [Fact]
    public void TimersCallWithTheirArgument()
    {
        Run("GameUtil.AddTimer(actor, 0.2, true, note, 'once') skill = GameUtil.AddSkillTimer(actor, 0.2, false, 3, note, 'skill')");
        _world.Run(0.125f, frames: 3);
        Assert.Equal("once skill skill", _world.Heard);
        // The repeating timer is removed by the number that AddSkillTimer gave back. Silence for
        // 0.375 seconds, longer than its interval of 0.2, shows that it is gone.
        Run("GameUtil.RemoveTimer(actor, skill)");
        _world.Run(0.125f, frames: 3);
        Assert.Equal("", _world.Heard);
    }

    /// <summary>
    /// The messages count the actor as parameter 1, so the direction is 2 and the callback 4. The
    /// call to select drops the false of pcall and leaves the message.
    /// </summary>
    [Theory]
    [InlineData("GameUtil.AddTurnBehavior(actor, 5, 1)", "AddTurnBehavior: param 2 must be vector3")]
    [InlineData("GameUtil.AddTurnBehavior(actor, v(0, 0, 1), 1, 7)", "AddTurnBehavior: param 4 must be function")]
    [InlineData("GameUtil.AddMoveBehavior(actor, v(0, 0, 1), v(0, 0, 1), 1, 'fast')", "AddMoveBehavior: param 5 must be float")]
    [InlineData("GameUtil.AddTimer(actor, 1, true)", "AddTimer, cb is wrong")]
    [InlineData("GameUtil.RemoveTimer(GameObject.GameObject('nobody'), 1)", "Lua traceback:")]
    public void WrongArgumentsAreErrors(string call, string message)
        => Assert.StartsWith(message, Run($"return select(2, pcall(function() {call} end))"));

    private string? Run(string script) => _world.Scripts.Run(script);
}
