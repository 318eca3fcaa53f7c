using Engine.Animation;

namespace Engine.Tests.Animation;

public sealed class AnimationControllerTests : IDisposable
{
    private readonly World _world = new();
    private readonly Transform _model = new GameObject("model").Transform;
    private readonly AnimationController _controller;
    private int _ends, _drops;

    public AnimationControllerTests()
    {
        _controller = _model.GameObject.AddComponent<AnimationController>();
        _controller.AddClip(Data("strike", Axis.Right, WrapMode.Once));
        _controller.AddClip(Data("run", Axis.Up, WrapMode.Loop));
        _controller.AddClip(Data("idle", Axis.Forward, WrapMode.Default));
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void EndCallbackRunsOnceAndFreezesThePoseUntilTheNextClip()
    {
        Assert.True(_controller.Play("strike", 0f, 0f, () => _ends++, dropped: () => _drops++));
        _world.RunFrame(0.9f);
        Assert.Equal((0, 0, 1f), (_ends, _drops, _controller.Speed));
        _world.RunFrame(0.2f);
        _world.RunFrame(0.2f);
        Assert.Equal((1, 1, 0f), (_ends, _drops, _controller.Speed));
        Assert.Equal(1f, _model.LocalPosition.X, 0.001f);
        _controller.Play("run");
        Assert.Equal(1f, _controller.Speed);
        _world.RunFrame(0.5f);
        Assert.Equal(0.5f, _model.LocalPosition.Y, 0.001f);
    }

    [Fact]
    public void ModelThatACallbackSwitchesOnAgainIsAnimated()
    {
        GameObject hidden = new("hidden"), other = new("other");
        hidden.AddComponent<AnimationController>();
        AnimationController controller = other.AddComponent<AnimationController>();
        controller.AddClip(Data("run", Axis.Up, WrapMode.Loop));
        controller.Play("run");
        AnimationController last = new GameObject("last").AddComponent<AnimationController>();
        last.AddClip(Data("strike", Axis.Right, WrapMode.Once));
        last.Play("strike", 0f, 0f, () => other.SetActive(true));
        _world.RunFrame(0.5f);
        hidden.SetActive(false);
        other.SetActive(false);
        _world.RunFrame(0.6f);
        float before = other.Transform.LocalPosition.Y;
        _world.RunFrame(0.2f);
        Assert.NotEqual(before, other.Transform.LocalPosition.Y);
    }

    [Fact]
    public void LoopNeverCallsBackAndANewerPlayDropsWhatWaits()
    {
        _controller.Play("run", 0f, 0f, () => _ends++, dropped: () => _drops++);
        for (int i = 0; i < 10; i++)
            _world.RunFrame(0.7f);
        Assert.Equal((0, 0), (_ends, _drops));
        Assert.False(_controller.Play("missing", 0f, 0f, () => _ends++, dropped: () => _drops++));
        Assert.Equal((0, 0), (_ends, _drops));
        _controller.Play("strike");
        Assert.Equal((0, 1), (_ends, _drops));
    }

    [Fact]
    public void CallbackMayPlayTheNextClip()
    {
        _controller.Play("strike", 0f, 0f, () => _controller.Play("strike", 0f, 0f, () => _ends++));
        _world.RunFrame(1f);
        _world.RunFrame(0.5f);
        Assert.Equal(0.5f, _model.LocalPosition.X, 0.001f);
        _world.RunFrame(0.6f);
        Assert.Equal(1, _ends);
    }

    [Theory]
    [InlineData(0.5f, 1f, 0.25f, 0.5f)] // half of the fade
    [InlineData(0f, 1f, 0.25f, 1f)]     // at once
    [InlineData(0.5f, 2f, 0.125f, 0.5f)] // a quick clip fades quickly
    [InlineData(-1f, 1f, 0.1f, 0.5f)]   // the controller's own 0.2
    public void CrossFadeLastsAsLongAsTold(float blend, float speed, float seconds, float share)
    {
        _controller.Play("run");
        _controller.NormalizedPosition = 0.5f;
        _controller.Speed = 0f;
        AnimationData quick = Data("quick", Axis.Right, WrapMode.Hold);
        quick.speed = speed;
        _controller.AddClip(quick);
        _controller.Play("quick", blend, 0f, null);
        _world.RunFrame(seconds);
        Assert.Equal(seconds * speed * share, _model.LocalPosition.X, 0.001f);
        Assert.Equal((1f - share) * (0.5f + seconds), _model.LocalPosition.Y, 0.001f);
    }

    [Fact]
    public void RunningLoopIsLeftAloneUnlessReplayed()
    {
        _controller.Play("run");
        _world.RunFrame(0.3f);
        _controller.Play("run");
        Assert.Equal(0.3f, _controller.NormalizedPosition, 0.001f);
        _controller.Replay("run");
        Assert.Equal(0f, _controller.NormalizedPosition, 0.001f);
    }

    [Fact]
    public void PositionShowsAtOnceAndStopReturnsToTheDefaultClip()
    {
        _controller.SetDefaultClip(_controller.Clips[2]);
        _controller.Play("strike");
        _controller.NormalizedPosition = 0.75f;
        Assert.Equal(0.75f, _model.LocalPosition.X, 0.001f);
        _controller.Stop();
        _world.RunFrame(0.25f);
        Assert.Equal(0.25f, _model.LocalPosition.Z, 0.001f);
        Assert.Equal("idle", _controller.Current!.clipName);
    }

    [Fact]
    public void LegsRunOnBelowAnotherMovement()
    {
        Transform leg = _model.AddChild("leg");
        foreach ((string name, Vector3 end) in new[] { ("step", Axis.Up), ("kick", Axis.Right) })
            _controller.AddClip(new() { clip = TestClips.Move(name, "leg", end, 1f, WrapMode.Loop), clipName = name });
        _controller.Play("step");
        _world.RunFrame(0.5f);
        _controller.SetBottomLayerClip(_controller.Clips[^2]);
        _controller.Play("kick", blend: 0.2f, start: 0f, null, bottomWeight: 1f);
        _world.RunFrame(0.01f);
        Assert.Equal(0.5f, leg.LocalPosition.Y, 0.05f); // no jerk at the start
        _world.RunFrame(0.7f);
        Assert.Equal(new Vector3(0f, 0.71f, 0f), leg.LocalPosition, new NearVector(0.001f));
        _controller.Play("idle", blend: 0.2f, start: 0f, null);
        _world.RunFrame(0.01f);
        Assert.Equal(0.71f, leg.LocalPosition.Y, 0.05f); // nor at the end
    }

    [Fact]
    public void BonesMayBeChangedAfterTheyHaveBeenPosed()
    {
        _model.GameObject.AddComponent<Lifter>();
        _controller.Play("run");
        _world.RunFrame(0.25f);
        Assert.Equal(5.25f, _model.LocalPosition.Y, 0.001f);
        _world.RunFrame(0.25f);
        Assert.Equal(5.5f, _model.LocalPosition.Y, 0.001f);
        _controller.Play("idle", blend: 1f, start: 0f, null);
        _world.RunFrame(0.25f);
        _controller.Play("strike", blend: 1f, start: 0f, null); // a fade from within the last one
        _world.RunFrame(0.01f);
        Assert.InRange(_model.LocalPosition.Y, 5f, 6f);
    }

    [Fact]
    public void EventMayLetTimePassItself()
    {
        _model.GameObject.AddComponent<Stepper>();
        AnimationClip clip = new() { Name = "step", Length = 1f, Events = [new() { Time = 0.5f, Method = nameof(Stepper.Step) }] };
        _controller.AddClip(new() { clip = clip, clipName = "step" });
        _controller.Play("step");
        _world.RunFrame(0.6f);
        Assert.Equal(1, _model.GetComponent<Stepper>()!.Steps);
    }

    private static AnimationData Data(string name, Vector3 end, WrapMode wrapMode)
        => new() { clip = TestClips.Move(name, "", end, 1f, WrapMode.Default), clipName = name, wrapMode = wrapMode };

    private sealed class Stepper : ScriptComponent
    {
        public int Steps { get; private set; }

        public void Step(string text)
        {
            if (++Steps < 100) // else the stack would end the test
                GetComponent<AnimationController>()!.AdvanceBy(0f);
        }
    }

    private sealed class Lifter : ScriptComponent
    {
        public override void OnLateFrame() => Transform.LocalPosition += new Vector3(0f, 5f, 0f);
    }
}
