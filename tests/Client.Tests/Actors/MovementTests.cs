/*
 * Moves an actor over a small walkable map by the functions scripts use, from walks told by a
 * server, charges and throws to the stick and circles, and checks its path, its reports and how it
 * ends. The constructor opens the map, lays a matching collider and collects in the Lua table
 * reports what SendPlayerMove is given. A test starts a behaviour, runs frames and reads
 * _world.Heard, which empties on reading. Callbacks made by hears note their name and the reason:
 * 1 for an arrival, 0 for a removal, 3 where the ground ends.
 */
using Client.Actors.Reports;
using Client.Core;
using Client.Input;
using Client.Net.Session;
using Client.Tests.Worlds.Ground;
using Client.Timers;
using Client.UI;
using Client.Worlds.Ground;
using Engine.Animation;
using Engine.Collisions;
using Engine.Rendering.Views;

namespace Client.Tests.Actors;

/// <remarks>The ground of the map lies at height 1; that of its colliders is put there too.</remarks>
public sealed class MovementTests : IClassFixture<WalkableMap>, IDisposable
{
    private readonly ActorWorld _world = new(isHost: true);
    private readonly WalkableMap _map;

    public MovementTests(WalkableMap map)
    {
        _map = map;
        // The fixture is shared by the tests of this class and one of them opens another map, so
        // the default map has to be opened again for each.
        map.Open();
        GameObject ground = new("ground") { Layer = GameLayers.Terrain };
        ground.Transform.Position = new(10f, 0.5f, 6f);
        // Centred at (10, 0.5, 6), the box covers x from 0 to 20 and z from 0 to 12, with its top
        // at 1 like the ground of the map.
        ground.AddComponent<BoxCollider>().Size = new(20f, 1f, 12f);
        _world.Body.Position = new(2f, 1f, 2f);
        _world.Scripts.Run("""
            reports = {}
            function SendPlayerMove(...) reports[#reports + 1] = { ... } end
            function now() return GameUtil.GetServerMillisecondsTime() end
            """);
    }

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData("v(6, 0, 2), v(2, 0, 2), 0, 2, now()", 0.93f)] // in time: a little slower, so that the next news can come
    [InlineData("v(6.5, 0, 2), v(0, 0, 2), 0, 5, now() - 60000", 2.5f)] // long there: twice as fast
    public void WalksToldByAServerCatchUp(string arguments, float metres)
    {
        Run($"GameUtil.AddMoveBehavior(actor, {arguments}, 0, hears('walk'))");
        _world.Run(0.25f, frames: 2);
        Assert.Equal((1f, 0f), (_world.Body.Position.Y, _world.Body.Position.Z - 2f));
        // Half a second covers 1 at speed 2 and 2.5 at speed 5, or 5 when doubled. The range from
        // metres to twice metres takes in both the slightly slowed walk and the hurried one.
        Assert.InRange(_world.Body.Position.X - 2f, metres - 0.1f, metres * 2f + 0.1f);
        Assert.Equal(0f, Vector3.Distance(Axis.Right, _world.Body.Forward), 0.001f);
        _world.Run(0.25f, frames: 12);
        Assert.Equal("walk1", _world.Heard);
    }

    [Fact]
    public void ChargesEndBeforeWalls()
    {
        _world.Body.Position = new(6f, 1f, 4f);
        Run("GameUtil.AddChargeBehavior(actor, v(14, 0, 4), 1, 1, false, 2, hears('charge'))");
        _world.Run(0.5f);
        float half = _world.Body.Position.X - 6f;
        _world.Run(0.5f);
        float whole = _world.Body.Position.X - 6f;
        Assert.InRange(whole, 3.4f, 3.8f); // the wall stands at 10
        // The way grows with the square of the time, so half the time gives a quarter of it. The
        // quarter is that of the shortened way, about 0.9 of 3.6: the charge is cut to the wall
        // from its start. Aimed at 14 and merely stopped at the wall, it would be at 2 by now.
        Assert.Equal(whole / 4f, half, 0.01f);
        Assert.Equal("charge1", _world.Heard);
        // The charge is over, so there is no target left to change, and the call answers 1.
        Assert.Equal("1", Run("return GameUtil.ChangeChargeTargetPos(actor, v(2, 0, 2))"));

        // This charge does not begin: the actor stays where the last one ended and the callback is
        // not called.
        Run("GameUtil.AddChargeBehavior(actor, v(2, 0, 4), 0, 1, false, 1, hears('never'))");
        _world.Run(0.5f);
        Assert.Equal((whole + 6f, ""), (_world.Body.Position.X, _world.Heard));
    }

    [Fact]
    public void AThrownActorLandsAndMayBeThrownHigherOnTheWay()
    {
        GameObject shadow = new("entity_shadow_panel");
        shadow.Transform.SetParent(_world.Body);
        Run("GameUtil.SetHitFly(actor, v(4, 0, 2), 0.5, 0.5, 1, 1, 1, 2, hears('first'))");
        _world.Run(0.25f, frames: 2);
        // Half of the flight of 0.5 + 0.5 seconds is over: x is midway between 2 and 4, and the
        // body is at the top, 2 above the ground.
        Assert.Equal(new Vector3(3f, 3f, 2f), _world.Body.Position);
        // The shadow hangs on the body but belongs to the ground: with the body 2 up, -1.9 leaves
        // it 0.1 above the floor.
        Assert.Equal(-1.9f, shadow.Transform.LocalPosition.Y, 0.001f);
        Run("GameUtil.SetHitFly(actor, v(4, 0, 2), 0.5, 0.5, 1, 1, 1, 0, hears('refused'))"); // nothing to one that flies
        Run("GameUtil.SetHitFly(actor, v(4, 0, 2), 0.5, 0.5, 1, 1, 1, 2, hears('second'))");
        _world.Run(0.25f, frames: 2);
        // A throw in mid-air adds just 0.2 to the height of 3, not another 2.
        Assert.Equal(3.2f, _world.Body.Position.Y, 0.001f);
        Assert.Equal("true", Run("return GameUtil.InFly(actor)"));
        _world.Run(0.25f, frames: 3);
        Assert.Equal(new Vector3(4f, 1f, 2f), _world.Body.Position);
        // Landing ends the flight but not the behaviour, which stays until it is removed. So
        // nothing is heard yet, and the first throw, taken over by the second, has told nothing
        // either.
        Assert.Equal(("false", ""), (Run("return GameUtil.InFly(actor)"), _world.Heard));
        Run("GameUtil.RemoveBehavior(actor, 10)");
        Assert.Equal("second0", _world.Heard);
    }

    [Fact]
    public void WhoWalksIsThrownEachTime()
    {
        // A single round would not show whether the walk or the first throw leaves something
        // behind that keeps the next throw from lifting the actor. The top at 3 comes after 0.5
        // seconds, the ground at 1 after 0.5 more, with one frame to spare.
        for (int i = 0; i < 2; i++)
        {
            Run("GameUtil.AddMoveBehavior(actor, v(18, 0, 2), v(2, 0, 2), 0, 1, now(), 0)");
            Run("GameUtil.SetHitFly(actor, v(4, 0, 2), 0.5, 0.5, 1, 1, 1, 2)");
            _world.Run(0.25f, frames: 2);
            Assert.Equal(3f, _world.Body.Position.Y, 0.001f);
            _world.Run(0.25f, frames: 3);
            Assert.Equal(1f, _world.Body.Position.Y, 0.001f);
            Run("GameUtil.RemoveBehavior(actor, 0)");
            _world.Run(0.25f);
        }
    }

    [Fact]
    public void AFallWithoutTimeEndsAtOnce()
    {
        // The rise takes 0.2 seconds and the fall none, so a single frame of 0.25 passes both and
        // the actor must already stand at the goal.
        Run("GameUtil.SetHitFly(actor, v(4, 0, 2), 0.2, 0, 1, 1, 0, 2)");
        _world.Run(0.25f);
        Assert.Equal((new Vector3(4f, 1f, 2f), false), (_world.Body.Position, _world.Actor.InFly));
    }

    [Fact]
    public void OtherPlayersFollowTheNewsWithoutKeepingFunctions()
    {
        // Weak keys do not keep the functions alive, so kept lists just those that something else
        // still holds.
        Run("kept = setmetatable({}, { __mode = 'k' })");
        for (int i = 0; i < 20; i++)
        {
            Run($"local f = hears('there') kept[f] = true GameUtil.AddShadowMoveBehavior(actor, v({2f + 0.1f * i}, 0, 2), 1, now(), 0, 1, f)");
            _world.Run(0.05f, frames: 2);
            // The news puts the actor at 2 + 0.1 * i and is 0.1 seconds old by now, worth another
            // 0.1 at speed 1: about 2.1 after the first round.
            Assert.Equal(2f + 0.1f * (i + 1), _world.Body.Position.X, 0.15f);
        }
        // Of the twenty functions only one may be left, for the behaviour still running; those of
        // replaced news must have been released.
        Assert.Equal("true", Run("collectgarbage() collectgarbage() local count = 0 for _ in pairs(kept) do count = count + 1 end return count <= 1"));
        Run("GameUtil.AddShadowMoveBehavior(actor, v(5, 0, 2.5), 3, now() - 9000, 16384, 2)"); // stands there, looking along z
        _world.Run(0.1f, frames: 20);
        Assert.Equal(new Vector3(5f, 1f, 2.5f), _world.Body.Position);
        Assert.Equal(0f, Vector3.Distance(Axis.Forward, _world.Body.Forward), 0.001f);
    }

    [Fact]
    public void TheWalkToAPointIsReported()
    {
        // Three units at speed 6 take 0.5 seconds, so the walk is still on after four frames of
        // 0.1 and ends with the fifth. Its last report has the state 2 instead of 1.
        Run("GameUtil.SetMoveStampSn(300) GameUtil.AddHPAutoMoveBehavior(actor, v(2, 0, 5), 6, hears('walk'))");
        _world.Run(0.1f, frames: 4);
        Assert.Equal("4", Run("return #reports"));
        // The direction 16384 is a quarter of 65536, a quarter turn from x to z. The stamp 300
        // arrives as 300 - 256 = 44, since it is kept in one byte.
        Assert.Equal("1 16384 100 6 44 16384", Run("return table.concat({ unpack(reports[2], 5) }, ' ')"));
        _world.Run(0.1f);
        Assert.Equal((5f, "walk1", "2"), (MathF.Round(_world.Body.Position.Z, 3), _world.Heard, Run("return reports[#reports][5]")));
    }

    [Theory, InlineData(0.05f), InlineData(0.33f)]
    public void TheWalkToAPointEndsWhereTheGroundDoes(float seconds)
    {
        _world.Body.Position = new(8f, 1f, 4f);
        Run("GameUtil.AddHPAutoMoveBehavior(actor, v(14, 0, 4), 4, hears('walk'))"); // a wall stands at 10
        _world.Run(seconds, frames: 30);
        Assert.Equal("walk3", _world.Heard);
        // A frame of 0.33 seconds makes a step of 1.32: the second one, from 9.32, would end at
        // 10.64, past the wall. The actor has to be stopped within the step, not after it.
        Assert.InRange(_world.Body.Position.X, 9f, 10f);
    }

    [Theory, InlineData(60f), InlineData(15f)]
    public void LongWaysReachTheirEndAndTellIt(float framesASecond)
    {
        // Each leg is started from inside the ending of the one before, so this also covers a
        // behaviour that is replaced by its own callback. The first corner is where the actor
        // already stands, hence the start at 2.
        Run("""
            function walk(way, corner)
                if corner > #way then return note('there') end
                GameUtil.AddHPAutoMoveBehavior(actor, way[corner], 4.6, function(reason)
                    if reason == ObjectBehaviorEndReason.Finished then walk(way, corner + 1) else note('stopped') end
                end)
            end
            """);
        // The fixed seed gives the same goals on each run, so a failure can be repeated. Goals off
        // the walkable ground are skipped.
        Random random = new(2);
        for (int i = 0; i < 100; i++)
        {
            Vector3 goal = new(random.NextSingle() * 20f, 1f, random.NextSingle() * 12f);
            if (!NavNative.IsValidPoint(goal.X, goal.Y, goal.Z))
                continue;
            Run($"reports = {{}} walk(NavNative.FindPath(actor.Transform.Position, v({goal.X}, 1, {goal.Z})), 2)");
            string heard;
            // Heard is emptied by reading, so its word is kept for the assertion. A walk cut short
            // leaves the loop too and then fails as stopped.
            do
                _world.Run(1f / framesASecond);
            while ((heard = _world.Heard) == "");
            Assert.Equal(("there", "2"), (heard, Run("return reports[#reports][5]")));
            // The actor may be off by one frame's step and a little more: 4.6 / 60 + 0.02 is about
            // 0.1, and 4.6 / 15 + 0.02 about 0.33.
            Assert.Equal(0f, Vector3.Distance(goal, _world.Body.Position), 4.6f / framesASecond + 0.02f);
        }
    }

    [Fact]
    public void TheStickSteersAlongBordersAsTheCameraSees()
    {
        VirtualJoystick stick = AddStick();
        GameObject model = new("model", typeof(ClipPlayer));
        model.Transform.SetParent(_world.Body);
        _world.Body.Position = new(8f, 1f, 4f);
        Run("GameUtil.AddHPJoystickMoveBehavior(actor, 4, 0, true, true, hears('stick'))");
        stick.SetAxis(new(0f, 0.5f)); // ahead, half-way
        _world.Run(0.125f, frames: 2);
        // Half a push gives half the speed: 2 for 0.25 seconds is 0.5, along x because the camera
        // looks that way.
        Assert.Equal(0f, Vector3.Distance(new(8.5f, 1f, 4f), _world.Body.Position), 0.001f);
        Assert.Equal("1024", Run("return reports[1][8]"));
        model.DestroyNow(); // for another one, with other clothes
        new GameObject("model", typeof(ClipPlayer)).Transform.SetParent(_world.Body);
        stick.SetAxis(new(-0.6f, 0.8f)); // into the wall, and to the left, where it ends
        _world.Run(0.05f, frames: 40);
        // Left is along z for this camera, so getting from 4 to 7 or more shows the actor sliding
        // along the wall instead of standing at it.
        Assert.InRange(_world.Body.Position.Z, 7f, 12f);
        _world.Body.Position = new(9.8f, 1f, 4f); // put too close to the wall
        stick.SetAxis(new(1f, 0f));
        _world.Run(0.01f, frames: 50);
        // Right is against z: half a second at the full speed of 4 leads from 4 to 2, so closeness
        // to the wall must not slow a push along it.
        Assert.InRange(_world.Body.Position.Z, 1.8f, 2.2f);
        stick.SetAxis(new(-0.3f, 0.95f));
        for (float x = 9.5f; x < 9.95f; x += 0.05f) // whatever part of a step is left to the wall
        {
            _world.Body.Position = new(x, 1f, 3f);
            _world.Run(1f / 30f, frames: 30);
            // The sideways part of the push alone would give 0.3 * 4 = 1.2 in this second, from 3
            // to 4.2. The lower bound of 4.5 asks for a faster slide than that.
            Assert.InRange(_world.Body.Position.Z, 4.5f, 8f);
        }
        stick.SetAxis(new(0f, 1f));
        // A frame of 0.25 seconds makes a step of 1, and six of them from 6 would reach 12. Starts
        // 0.05 apart leave different remainders before the wall, and none may carry the actor over
        // it.
        for (float x = 6f; x < 7f; x += 0.05f)
        {
            _world.Body.Position = new(x, 1f, 4f);
            _world.Run(0.25f, frames: 6); // a step is longer than the wall is thick
            Assert.InRange(_world.Body.Position.X, 9f, 9.8f);
        }
        // Taking the behaviour off also sends a last report with the state 2, so the walk is not
        // left open in the reports.
        Run("GameUtil.RemoveBehavior(actor, 5)");
        Assert.Equal(("stick0", "2"), (_world.Heard, Run("return reports[#reports][5]")));
    }

    [Theory, InlineData(60f), InlineData(19f), InlineData(4f)]
    public void SlantingWallsCatchNobodyWhoPushesAside(float frameRate)
    {
        _map.Open("house");
        VirtualJoystick stick = AddStick();
        Run("GameUtil.AddHPJoystickMoveBehavior(actor, 4, 0, true, true)");
        // The angle is the way a side faces, with sine for x and cosine for z. Adding 180 degrees
        // would push straight at the centre; 190 leaves 10 degrees for sliding.
        for (int angle = 75; angle < 435; angle += 90) // each of its sides, pushed against 10 degrees off head-on
        {
            (float sin, float cos) = MathF.SinCos(angle * MathF.PI / 180f);
            (float pushX, float pushZ) = MathF.SinCos((angle + 190f) * MathF.PI / 180f);
            _world.Body.Position = new(10f + 4f * sin, 1f, 10f + 4f * cos);
            // The camera looks along x, so the stick's second axis moves along x and its first
            // against z.
            stick.SetAxis(new(-pushZ, pushX));
            _world.Run(1f / frameRate, frames: (int)(8f * frameRate));
            Vector3 offset = _world.Body.Position - new Vector3(10f, 1f, 10f);
            // The offset along the side's facing starts at 4. Below 0 the actor has got past the
            // centre, which it can't do while caught on that side.
            Assert.True(offset.X * sin + offset.Z * cos < 0f, $"caught at {offset}");
        }
    }

    [Fact]
    public void CirclesKeepTheirDistance()
    {
        Run("GameUtil.AddHPArcMoveBehavior(actor, v(6, 0, 6), v(2, 0, 6), 2, hears('round'))");
        // A quarter circle of radius 4 is 2 * pi long and takes pi seconds at speed 2, so eight
        // frames of pi / 16 are half of it. There x is 2 + 4 * sin(45 degrees) = 4.83.
        _world.Run(MathF.PI / 16f, frames: 8);
        Assert.Equal(4f, Vector3.Distance(new(2f, 1f, 6f), _world.Body.Position), 0.01f);
        Assert.Equal(4.83f, _world.Body.Position.X, 0.01f); // half-way
        _world.Run(MathF.PI / 16f, frames: 9);
        Assert.Equal("round1", _world.Heard);
        // A circle around the actor itself has no radius to divide by: it must end at once as
        // finished and leave the position finite.
        Run("GameUtil.AddHPArcMoveBehavior(actor, v(6, 0, 6), actor.Position, 2, hears('still'))"); // its own centre
        _world.Run(0.1f);
        Assert.Equal(("still1", true), (_world.Heard, _world.Body.Position.IsFinite()));
    }

    [Fact]
    public void ReportsTakeFewBytes()
    {
        MoveCommand command = new() { position = new(1f, 2f, 3f), state = MoveReport.Moving, direction = -16384, speed = 6.5f, stampSn = 7 };
        MoveSyncPacket packet = new() { state = MoveReport.Moving | MoveReport.HasExtraDirection, speed = 1664, extraDirection = 5 };
        // Two bytes come before the 33 of content; in the command the content starts with the
        // float 1 of position.X.
        Assert.Equal((2 + 33, 2 + 33), (GameClient.EncodeGameData(command).Size(), GameClient.EncodeGameData(packet).Size()));
        byte[] bytes = GameClient.EncodeGameData(command).getBytes();
        Assert.Equal([1, 0, 0, 0, 128, 63], bytes[..6]);
        // From byte 22 on, 13 of the 35 bytes are compared, from the state to the stamp 7. A field
        // of another width or in another order would shift them.
        Assert.Equal([1, 0, 0, 192, 255, 255, 0, 0, 0, 0, 208, 64, 7], bytes[22..]);
    }

    /// <summary>Adds the stick of the screen, and a camera that looks along x.</summary>
    private static VirtualJoystick AddStick()
    {
        GameObject camera = new("Main Camera", typeof(Camera));
        camera.Transform.SetParent(new GameObject("Main Camera Root").Transform);
        // The camera looks down at 45 degrees, yet the tests take x as straight ahead, so just the
        // level part of its view may count for steering.
        camera.Transform.Forward = new(1f, -1f, 0f);
        Transform parent = GUIRoot.GetEUIRootObj().Transform;
        // The tests do not hand the stick to the behaviour, which has to find it under the root by
        // these nested names. A changed name here would leave the actor without steering.
        foreach (string name in "ui_set_main_v2/Nested_Main_Joystick/Landscape/ui_main_joystick/Joystick".Split('/'))
        {
            GameObject part = new(name);
            part.Transform.SetParent(parent);
            parent = part.Transform;
        }
        VirtualJoystick stick = parent.GameObject.AddComponent<VirtualJoystick>();
        stick.Spring = 0f;
        return stick;
    }

    private string? Run(string script) => _world.Scripts.Run(script);
}
