/*
 * Moves an object by straight flights, jumps, shakes, moves to a target and bindings, and checks
 * where it ends and what its callbacks tell. The constructor defines the Lua globals thing, goal,
 * fly and ended for the tests. They start a motion, run frames of a fixed length and compare the
 * position with _world.Heard, which gives the words noted since it was last read and is empty
 * afterwards.
 */
using Client.Actors.Looks;
using Client.Actors.Motors;

namespace Client.Tests.Actors.Motors;

public sealed class MotorTests : IDisposable
{
    private readonly ActorWorld _world = new();
    private readonly GameObject _thing = new("thing"), _goal = new("goal");

    public MotorTests() => _world.Scripts.Run("""
        thing, goal = GameObject.Find("thing"), GameObject.Find("goal")
        function fly(...) thing:AddComponent("LinearMotor"):Fly(v(0, 0, 0), ...) end
        function ended(object, late) note(object.Name .. tostring(late)) end
        """);

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// At speed 4 a goal 2 away is reached after 0.5 of the 9 seconds allowed. The one 20 away
    /// would need 5 seconds but gets 0.5, so its callback is told true for late.
    /// </summary>
    [Theory]
    [InlineData("v(2, 0, 0), 4, 9, 0.2, ended", "thingfalse")]
    [InlineData("goal, 4, 9, 0.2, ended", "thingfalse")]
    [InlineData("v(20, 0, 0), 4, 0.5, 0.2, ended", "thingtrue")]
    [InlineData("v(0, 0, 0), 0, 9, 0.2, ended", "thingfalse")] // there already
    public void FlightsEndOnceThereOrOutOfTime(string arguments, string heard)
    {
        _goal.Transform.Position = new(0f, 2f, 0f);
        _world.Scripts.Run($"fly({arguments})");
        _world.Run(0.1f, frames: 20);
        Assert.Equal(heard, _world.Heard);
        // Without distance or speed, a direction or duration worked out by division would be 0 / 0
        // and leave NaN in the position.
        Assert.True(_thing.Transform.Position.IsFinite());
    }

    /// <summary>
    /// The 5 stands where a place is due. It is argument 3 because the motor itself counts as the
    /// first and the starting point, put in by fly, as the second.
    /// </summary>
    [Fact]
    public void FlightsRefuseWhatIsNoPlace()
        => Assert.Contains("Motor.Fly #3", _world.Scripts.Run("return select(2, pcall(fly, 5, 1, 1, 1, ended))"));

    [Fact]
    public void JumpsTellOfEachPointAndThenOfTheirEnd()
    {
        _world.Scripts.Run("""
            GameUtil.JumpAction(thing, { v(0, 2, 0), v(4, 0, 0), v(8, 0, 0) }, { 0.2, 0.3, 0.8 })
            local jump = thing:GetComponent("JumpMotion")
            jump:RegisterOnFallGround(function(isLast) note(isLast) end)
            jump:RegisterOnMotionEnd(function() note("end") end)
            """);
        _world.Run(0.4f);
        Assert.Equal("0 0", _world.Heard);
        // The times count from the start of the jump, not from point to point: at 0.4 seconds the
        // way from 4 to 8 is (0.4 - 0.3) / (0.8 - 0.3) = 0.2 done, which gives 4.8. The same long
        // frame passes two points, and both are told.
        Assert.Equal(4.8f, _thing.Transform.Position.X, 0.01f);
        _world.Run(0.5f, frames: 2);
        Assert.Equal("1 end", _world.Heard);
        Assert.Equal((8f, null), (_thing.Transform.Position.X, _thing.GetComponent<JumpMotion>()));

        _world.Scripts.Run("GameUtil.JumpAction(thing, {}, {})");
        _world.Run(0.1f, frames: 2);
        Assert.Null(_thing.GetComponent<JumpMotion>());
        // Two times for one point are refused before a component is added, as the next assertion
        // shows.
        Assert.Contains("got 2 for 1", _world.Scripts.Run("return select(2, pcall(GameUtil.JumpAction, thing, { v(0, 2, 0) }, { 0.2, 0.3 }))"));
        Assert.Null(_thing.GetComponent<JumpMotion>());
        Assert.Empty(_world.Scripts.Errors);
    }

    /// <summary>
    /// In the last case 9 - 4 * time turns the times 2 and 1 into 1 and 5, so the shorter time
    /// gives the faster flight. Cloning the goal gives each flight a target of its own, which stays
    /// put when the goal is moved for the next.
    /// </summary>
    [Theory]
    [InlineData("GameUtil.JumpAction(thing, { v(x, 0, 0) }, { time }) thing:GetComponent('JumpMotion'):RegisterOnMotionEnd(ended)")]
    [InlineData("GameUtil.PlayFlyFx(thing, GameObject.GameObject('thrower'), nil, v(x, 0, 0), {}, time, 1, ended)")]
    [InlineData("""
        goal.Transform.Position = v(x, 0, 0)
        local flight = thing:AddComponent('FlyToTarget')
        flight:RegisterOnFlyToEnd(ended)
        flight:FlyTo(goal:Clone().Transform, 9 - 4 * time, 5, 2, 0, v(0, 0, 0))
        """)]
    public void TheNextJumpOrFlightTakesThePlaceOfTheLast(string start)
    {
        // The parameter ended hides the global function of that name, so that each motion gets the
        // callback passed to go.
        _world.Scripts.Run($"""
            function go(x, time, ended) {start} end
            function first() note("first") go(5, 1, first) end -- it would go on if it were over
            go(9, 2, first)
            """);
        _world.Run(0.1f, frames: 2);
        // This start ends the running motion, whose callback at once asks for another one to 5.
        // That request must neither last nor tell its end: first is heard once, and the thing
        // arrives at -9.
        _world.Scripts.Run("go(-9, 1, function() note('second') end)");
        Assert.Equal("first", _world.Heard);
        _world.Run(0.1f, frames: 12);
        Assert.Equal((-9f, "second"), (_thing.Transform.Position.X, _world.Heard));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void JumpingActorsLookWhereTheyGo(bool isModel)
    {
        // The ActionComponent may sit on the jumping object itself or on a child named model;
        // whichever carries it has to face along the jump.
        GameObject model = isModel ? _thing : _thing.Transform.AddChild("model").GameObject;
        model.AddComponent<ActionComponent>();
        _world.Scripts.Run("GameUtil.JumpAction(thing, { v(4, 0, 0) }, { 1 })");
        _world.Run(0.1f, frames: 2);
        Assert.Equal(0f, Vector3.Distance(Axis.Right, model.Transform.Forward), 0.001f);
    }

    [Fact]
    public void ShakenBodiesComeToRestWhereTheyStood()
    {
        _thing.Transform.SetParent(_goal.Transform);
        Transform hud = new GameObject("hud").Transform;
        hud.SetParent(_thing.Transform);
        hud.Position = Axis.Up;
        _world.Scripts.Run("GameUtil.AddRoleShake(thing) GameUtil.PlayRoleShake(thing, 0.5, 0.2, 0.3, 2)");
        _world.Run(0.1f, frames: 2);
        Assert.True(_thing.Transform.Position.Length() > 0.1f && _thing.Transform.LocalScale.Y > 1.1f);
        // The parent is displaced and stretched at this moment, so the child keeps its place in
        // the world only if the shake makes up for both.
        Assert.Equal(0f, Vector3.Distance(Axis.Up, hud.Position), 0.001f);
        _world.Run(0.1f, frames: 8);
        Assert.Equal((Vector3.Zero, Vector3.One), (_thing.Transform.LocalPosition, _thing.Transform.LocalScale));

        (_thing.Transform.LocalPosition, _thing.Transform.LocalScale) = (new(0f, 0f, 4f), new(2f)); // meanwhile he has mounted something
        // A shake has to return to the pose found when it starts. Going back to the one from
        // AddRoleShake would put the rider at zero with a scale of 1.
        _world.Scripts.Run("GameUtil.PlayRoleShake(thing, 0.5, 0.2, 0.3, 2)");
        _world.Run(0.1f, frames: 8);
        Assert.Equal((new(0f, 0f, 4f), new(2f)), (_thing.Transform.LocalPosition, _thing.Transform.LocalScale));
    }

    [Fact]
    public void BindingsAndMovesToTargetsTakeThemselvesOff()
    {
        _goal.Transform.Position = new(25f, 0f, 0f);
        AnimationMoveToTarget move = _thing.AddComponent<AnimationMoveToTarget>();
        int told = 0;
        (move.target, move.speed, move.OnActionOver) = (_goal.Transform, 10f, _ => told++);
        _world.Run(0.1f, frames: 2);
        // Speed counts per frame here, not per second: two frames of 10 lead to 20, where 0.2
        // seconds at 10 a second would give 2.
        Assert.Equal((20f, 0), (_thing.Transform.Position.X, told));
        _goal.Destroy(); // nothing left to get to
        _world.Run(0.1f, frames: 3);
        // Losing the target counts as an end: the callback comes once, though three frames pass,
        // and the component removes itself.
        Assert.Equal((1, null), (told, _thing.GetComponent<AnimationMoveToTarget>()));

        GameObject hand = new("hand");
        hand.Transform.Position = new(1f, 2f, 3f);
        BindToTarget binding = _thing.AddComponent<BindToTarget>();
        (binding.target, binding.bindTo) = (_thing.Transform, hand.Transform);
        _world.Run(0.1f);
        // The binding works for a single frame: it puts its target where bindTo is and then takes
        // itself off.
        Assert.Equal((hand.Transform.Position, null), (_thing.Transform.Position, _thing.GetComponent<BindToTarget>()));
    }
}
