/*
 * Checks the curves that a WPath computes from its points, and the two things that move along
 * them: WEventMove as an event of a drama, and CGCameraMove as Lua starts it. MakePath puts the
 * points one metre apart on the x axis, so the x of a mover tells how far it has come. Tests of
 * events build everything first, then call Begin on the stage and run frames.
 */
using Client.Drama;
using Client.Drama.Events;
using Client.Drama.Paths;
using Engine.Rendering.Views;

namespace Client.Tests.Drama;

public sealed class PathTests : IDisposable
{
    /// <summary>
    /// Fields are initialised in this order, so the world of the stage exists before the first
    /// GameObject is made.
    /// </summary>
    private readonly Stage _stage = new();
    private readonly Transform _root = new GameObject("paths").Transform;
    private readonly Camera _camera = new GameObject("eye") { Tag = "MainCamera" }.AddComponent<Camera>();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void CurvesFollowTheTimesOfThePoints()
    {
        WPath path = MakePath("path", 1f, 2f, 4f);
        path.Transform.Children[1].GetComponent<WPathPoint>()!.mFov = 40f;
        path.InitPathPoints();
        // A second call must give the same curves and not add the points once more.
        path.InitPathPoints();
        Assert.Equal([0f, 0.5f, 1f], path.GetPointPercents()!);
        // Each stretch is half of the way. A point's mTime is the time of the stretch that leads
        // to it: 0.5 / 2 s = 0.25 and 0.5 / 4 s = 0.125. The first point has no such stretch, so
        // its time of 1 counts for nothing and it takes the speed of the first stretch.
        Assert.Equal([0.25f, 0.25f, 0.125f], path.GetSpeeds().Select(speed => speed.Y));
        Assert.Equal([60f, 40f, 60f], path.GetFovs().Select(fov => fov.X));
        path.mInitSpeed = 0f;
        path.Transform.Children[1].GetComponent<WPathPoint>()!.mTimeToNextSpeed = 1f;
        path.InitPathPoints();
        // An initial speed of 0 becomes 0.01, as a mover with no speed would never leave the
        // start. The second point now takes 1 s to change to the next speed of 0.125, which puts a
        // new key at 0.5 + 0.125 * 1 = 0.625.
        Assert.Equal([new(0f, 0.01f, 0f), new(0.5f, 0.25f, 0f), new(0.625f, 0.125f, 0f), new(1f, 0.125f, 0f)], path.GetSpeeds());
        path.AddInitPoint(default, Axis.Forward, Axis.Up, 50f);
        Assert.Equal([0f, 0.325f, 0.65f, 1f], path.GetPointPercents()!);
    }

    /// <remarks>Each way is done in not much more than its time, also where a part of it is far quicker than the next.</remarks>
    [Theory]
    [InlineData(6f, 0f, 2f, 4f)]
    [InlineData(41f, 0f, 1f, 20f, 20f)]
    [InlineData(8f, 0f, 4f, 0f, 4f)]
    [InlineData(1f, 0f, float.Epsilon, -1f)]
    public void MoveEndsAtTheEndOfThePath(float seconds, params float[] times)
    {
        // The expected seconds are the sum of the times after the first, such as 2 + 4 = 6. The
        // other cases hold times of zero, next to zero and below zero.
        WEventMove move = AddMove(_stage.Drama, MakePath("path", times));
        _stage.Begin();
        Assert.Equal(0f, move.mDriver!.Position.X);
        float passed = 0f;
        // The limit of 500 s ends the loop when a move never finishes; the range below then fails
        // the test.
        for (; !move.IsFinish() && passed < 500f; passed += 0.05f)
        {
            _stage.Run(0.05f);
            // Catches a division by a time of zero, which would give an infinite position or NaN.
            Assert.True(move.mDriver.Position.IsFinite());
        }
        Assert.Equal(times.Length - 1, move.mDriver.Position.X, 1e-3f);
        Assert.InRange(passed, 0f, seconds * 2f);
    }

    [Fact]
    public void MoveEndsWithWhomItMoves()
    {
        WEventMove move = AddMove(_stage.Drama, MakePath("path", 1f, 1f));
        _stage.Begin();
        _stage.Run(0.1f);
        Assert.False(move.IsFinish());
        move.mDriver!.GameObject.Destroy();
        // At most 0.3 s of the 1 s way have passed by now, so only the loss of the driver can have
        // ended the move.
        _stage.Run(0.1f, frames: 2);
        Assert.True(move.IsFinish());
    }

    [Fact]
    public void MoveGoesBackwardsAndLooksAtItsTarget()
    {
        WEventMove move = AddMove(_stage.Drama, MakePath("path", 1f, 1f, 1f));
        move.mDirType = WMoveDirType.LookAtTarget;
        _stage.Begin();
        // Starts the running move again from the far end, so the first frame has to show it at x =
        // 2. Without a target the driver keeps its direction.
        move.BeginMove(forward: false);
        _stage.Run(0.1f);
        Assert.Equal(2f, move.mDriver!.Position.X, 1e-4f);
        Assert.Equal(Axis.Forward, move.mDriver.Forward);
        move.mTarget = new GameObject("target") { Transform = { Position = new(9f, 0f, 0f) } }.Transform;
        _stage.Run(0.1f, frames: 30);
        Assert.Equal(0f, move.mDriver.Position.X, 1e-4f);
        // It travels towards lower x but faces the target at x = 9, so the direction comes from
        // the target and not from the way.
        Assert.Equal(1f, move.mDriver.Forward.X, 1e-4f);
        Assert.True(move.IsFinish());
    }

    [Fact]
    public void MovementEndsTheEventBesideIt()
    {
        CGLuaEventMove told = Stage.Add<CGLuaEventMove>(_stage.Drama, "move");
        told.id = "hero";
        WEventMove move = AddMove(told.Transform, MakePath("path", 1f, 1f), told.GameObject);
        // AddMove has set a driver; it is taken away so that only the one that the script sets in
        // on.hero can move.
        move.mDriver = null;
        _stage.AddStep(told.Transform, "next");
        _stage.Scripts.Run("function on.hero(event, params) assert(params.driverType == 1) event.mDriver = GameObject.Find('eye').Transform end");
        _stage.Begin();
        // 1.5 s are enough for the way of 1 s, and for the step below the event to start.
        _stage.Run(0.3f, frames: 5);
        Assert.Empty(_stage.Scripts.Errors);
        Assert.Equal("init:play start:hero start:next", _stage.Heard);
        Assert.Equal(1f, _camera.Transform.Position.X, 1e-4f);
        Assert.True(told.IsFinish());
    }

    [Fact]
    public void ArrivalMayStartTheNextFlight()
    {
        MakePath("a/one", 1f, 1f);
        MakePath("two", 1f, 1f).Transform.Children[1].GetComponent<WPathPoint>()!.mFov = 30f;
        _ = new GameObject("no path") { Transform = { Parent = _root } };
        // The next flight starts inside the callback of the one that has just arrived, so arrival
        // must not clear what the callback has set up. The unknown path between them logs an error
        // and never calls note.
        _stage.Scripts.Run("""
            flight = GameObject.GameObject("flight"):AddComponent("CGCameraMove")
            flight:SetSceneObject(GameObject.Find("paths"))
            flight:MoveOnPath("a/one", function(name)
                note(name)
                flight:MoveOnPath("no path", note)
                flight:MoveOnPath("two", function(name) note(name) end)
            end)
            """);
        _stage.Run(0.3f, frames: 14);
        Assert.Equal("a/one two", _stage.Heard);
        Assert.Equal(30f, _camera.FieldOfView, 1e-3f);
        Assert.Equal(["failed to find path name in CameraMove prefab:no path"], _stage.Scripts.Errors);

        // Taking the scene object away drops the flight: 2.7 s later its callback still hasn't
        // come.
        _stage.Scripts.Run("flight:MoveOnPath('two', note) flight:SetSceneObject(nil)");
        _stage.Run(0.3f, frames: 9);
        Assert.Equal("", _stage.Heard);
    }

    /// <summary>A path along the x axis, with a point each metre.</summary>
    private WPath MakePath(string name, params float[] times)
    {
        Transform above = _root;
        foreach (string part in name.Split('/'))
        {
            Transform next = new GameObject(part).Transform;
            next.SetParent(above);
            above = next;
        }
        // The points are hung up before CGPath is added, so the path has them from its first
        // moment.
        for (int i = 0; i < times.Length; i++)
        {
            GameObject point = new("point") { Transform = { Parent = above, Position = new(i, 0f, 0f) } };
            point.AddComponent<CGPathPoint>().mTime = times[i];
        }
        return above.GameObject.AddComponent<CGPath>();
    }

    private static WEventMove AddMove(Transform above, WPath path, GameObject? place = null)
    {
        // With a place the move shares that object with another event; without one it gets an
        // object of its own under the given parent.
        WEventMove move = place?.AddComponent<WEventMove>() ?? Stage.Add<WEventMove>(above, "moved");
        move.mPath = path.Transform;
        move.mDriverType = WMoveDriverType.TransformDriver;
        move.mDriver = new GameObject("driver").Transform;
        return move;
    }
}
