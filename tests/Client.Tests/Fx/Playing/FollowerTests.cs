using System.Globalization;
using Client.Fx.Playing;
using Client.Fx.Shadows;
using Client.Fx.Surfaces;
using Client.Skills.Effects;
using Client.Tests.Actors;
using Engine.Rendering.Renderers;
using Engine.Rendering.Views;

namespace Client.Tests.Fx.Playing;

public sealed class FollowerTests : IDisposable
{
    private readonly ActorWorld _world = new();
    private readonly GameObject _effect = new("effect"), _target = new("target");

    public FollowerTests() => _world.Scripts.Run("""effect, target = GameObject.Find("effect"), GameObject.Find("target")""");

    private Vector3 Position => _effect.Transform.Position;

    public void Dispose() => _world.Dispose();

    [Fact]
    public void FollowersWaitForALongEnoughWayAndKeepTheirSide()
    {
        _world.Scripts.Run("""effect:AddComponent("FxFollowingTarget"):Init(target.Transform, 0.2, 5.5, v(1, 0, 0))""");
        Assert.Equal(new(1f, 0f, 0f), Position);
        _target.Transform.Position = new(0f, 0f, 0.4f);
        _world.Run(0.05f, frames: 9);
        Assert.Equal(0f, Position.Z);
        _target.Transform.Position = new(0f, 0f, 0.5f);
        _world.Run(0.05f);
        Assert.InRange(Position.Z, 0.1f, 0.2f);
        _world.Run(0.05f, frames: 9);
        Assert.Equal(new(1f, 0f, 0.5f), Position);

        _target.Transform.Forward = Axis.Right;
        _world.Run(0.05f, frames: 40);
        Assert.Equal(0f, Vector3.Distance(new(0f, 0f, -0.5f), Position), 0.001f);
    }

    [Fact]
    public void WhatAppearsInTheMiddleOfAFrameIsInPlaceInItsPicture()
    {
        GameObject mark = new("mark"), ring = new("ring"), sign = new("sign");
        new GameObject("Main Camera") { Transform = { Position = new(9f, 0f, 0f) } }.AddComponent<Camera>();
        mark.SetActive(false);
        GameObject projector = mark.Transform.AddChild("projector").GameObject;
        projector.AddComponent<Projector>();
        mark.AddComponent<FXTweenControl>().startDelay = 1f;
        _target.Transform.Position = new(5f, 0f, 0f);
        _world.Actor.CallLater(() =>
        {
            mark.SetActive(true);
            ring.AddComponent<ProjectorFollowTarget>().Target = _target.Transform;
            sign.AddComponent<Billboard>();
            _effect.AddComponent<SkillLineFx>().Play(_target, mark, 1f, default, onEnd: null);
        }, 0f);
        _world.Run(0.1f);
        Assert.Equal((false, _target.Transform.Position, _target.Transform.Position), (projector.ActiveSelf, ring.Transform.Position, Position));
        Assert.Equal(0f, VectorMath.Angle(Axis.Right, sign.Transform.Forward), 0.1f);
    }

    [Theory]
    [InlineData("chest", 8f, 0)]
    [InlineData("tail", 10f, 1)] // no such point
    public void TracersFlyToAPointInTheirTimeAndGo(string point, float distance, int errors)
    {
        _target.Transform.Position = new(0f, 0f, 10f);
        GameObject chest = new("chest");
        chest.Transform.SetParent(_target.Transform, keepWorldPlacement: false);
        chest.Transform.LocalPosition = new(0f, 0f, -2f);
        chest.SetActive(false);
        _world.Scripts.Run($"""effect:AddComponent("FxTraceTarget"):Init(target.Transform, 7, 2, v(0, 0, 0), "{point}")""");
        _target.Transform.Position = default; // too late to matter
        _world.Run(0.5f);
        Assert.Equal((distance / 4f, errors), (Position.Z, _world.Scripts.Errors.Count));
        _world.Run(0.5f, frames: 2);
        Assert.True(_effect.Exists());
        _world.Run(0.5f);
        Assert.False(_effect.Exists());
    }

    [Fact]
    public void HomingFlightsRiseAndThenFindAMovingTarget()
    {
        List<string> heard = [];
        _target.Transform.Position = new(5f, 0f, 0f);
        _world.Scripts.Run("""
            flight = effect:AddComponent("FlyToTarget")
            flight:FlyTo(target.Transform, 3, 1.5, 2, 0.5, v(0, 1, 0))
            flight:RegisterOnFlyToEnd(note)
            """);
        _effect.GetComponent<FlyToTarget>()!.RegisterOnFlyToEnd4Engine(() => heard.Add(_world.Heard));
        _world.Run(0.1f);
        Assert.Equal(new(0f, 0.3f, 0f), Position);
        _target.Transform.Position = new(5f, 0f, 5f);
        _world.Run(0.1f, frames: 20);
        Assert.InRange(Vector3.Distance(new(5f, 1f, 5f), Position), 0f, 0.5f);
        Assert.Equal([_effect.InstanceId.ToString(CultureInfo.InvariantCulture)], heard); // the script first, and once
        Assert.Equal((true, null), (_effect.Exists(), _effect.GetComponent<FlyToTarget>()));
    }

    [Fact]
    public void HomingFlightsEndWithTheirTarget()
    {
        _world.Scripts.Run("""
            flight = effect:AddComponent("FlyToTarget")
            flight:FlyTo(target.Transform, 3, 1.5, 2, 0.5, v(0, 9, 0))
            flight.destroyOnFinished = true
            flight:RegisterOnFlyToEnd(function() note("end") end)
            """);
        _world.Run(0.1f);
        _target.Destroy();
        _world.Run(0.1f, frames: 2);
        Assert.Equal(("end", false), (_world.Heard, _effect.Exists()));
    }

    [Fact]
    public void FlightsDestroyedWithTheirTargetReportNoEnd()
    {
        _world.Scripts.Run("""
            flight = effect:AddComponent("FlyToTarget")
            flight:FlyTo(target.Transform, 3, 1.5, 2, 0.5, v(0, 9, 0))
            flight:RegisterOnFlyToEnd(function() note("end") end)
            """);
        _world.Run(0.1f);
        _target.Destroy();
        _effect.Destroy();
        _world.Run(0.1f, frames: 2);
        Assert.Equal("", _world.Heard);
    }
}
