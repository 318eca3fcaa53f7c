/*
 * Checks the easing curves, and tweens and sequences as they move one target through the frames of
 * a world. Tests that care about callbacks pass their tween to Listen, which notes each one in a
 * shared list. Run then plays exactly one frame of the given length, however long, and the
 * target's position or the list is compared. Expected positions are worked out from the total time
 * since the tween was made.
 */
using Engine.Tweens;

namespace Engine.Tests.Tweens;

public sealed class TweenTests : IDisposable
{
    private readonly World _world = new();
    private readonly Transform _target = new GameObject("target").Transform;
    private readonly List<string> _events = [];

    public void Dispose() => _world.Dispose();

    [Fact]
    public void EveryEaseGoesFromStartToEnd()
    {
        // The ends must be exact, since a finished tween leaves its target there. The two inner
        // samples catch a curve that is right at 0 and 1 but leaps just beside them.
        for (int code = 0; code <= 36; code++)
        {
            Assert.Equal(0f, Easing.Apply((Ease)code, 0f));
            Assert.Equal(1f, Easing.Apply((Ease)code, 1f));
            Assert.Equal(0f, Easing.Apply((Ease)code, 0.0001f), 0.02f); // no jump at either end
            Assert.Equal(1f, Easing.Apply((Ease)code, 0.9999f), 0.02f);
        }
    }

    /// <summary>
    /// Values half way through, by the usual formulas: InQuad is 0.5 squared, OutQuint is 1 - 0.5^5
    /// = 0.96875, InExpo is 2^-5 = 0.03125, and InBack falls below zero because it first draws
    /// back.
    /// </summary>
    [Theory]
    [InlineData(Ease.Linear, 0.5f)]
    [InlineData(Ease.InQuad, 0.25f)]
    [InlineData(Ease.OutQuad, 0.75f)]
    [InlineData(Ease.InOutQuad, 0.5f)]
    [InlineData(Ease.InCubic, 0.125f)]
    [InlineData(Ease.OutQuint, 0.96875f)]
    [InlineData(Ease.InSine, 0.29289f)]
    [InlineData(Ease.OutCirc, 0.86603f)]
    [InlineData(Ease.InExpo, 0.03125f)]
    [InlineData(Ease.InBack, -0.0877f)]
    [InlineData(Ease.OutBounce, 0.765625f)]
    [InlineData(Ease.OutElastic, 1.015625f)]
    [InlineData(Ease.InFlash, 0.25f)]
    [InlineData(Ease.OutFlash, 0.75f)]
    [InlineData(Ease.InOutCycloid, 0.5f)]
    public void EasesFollowTheUsualCurves(Ease ease, float half) => Assert.Equal(half, Easing.Apply(ease, 0.5f), 0.001f);

    [Theory]
    [InlineData(LoopKind.Restart, 0f, 5f, 10f, 5f, 10f)]
    [InlineData(LoopKind.Yoyo, 0f, 5f, 10f, 5f, 0f)]
    [InlineData(LoopKind.Incremental, 0f, 5f, 10f, 15f, 20f)]
    public void LoopsGoOnAsToldAndEndOnTheirLastValue(LoopKind kind, params float[] expected)
    {
        Tween tween = Listen(Tween.Move(_target, new(10f, 0f, 0f), 1f));
        tween.Ease = Ease.Linear;
        tween.Loops = 2;
        tween.LoopKind = kind;
        List<float> seen = [0f];
        Run(0.5f, () => seen.Add(_target.Position.X));
        // Stops at 0.999 seconds, just short of the loop's end, so 9.99 is seen rather than the 0
        // of a restart. The next frames stand at 1.499 and 2.099, in the second loop and past its
        // end.
        Run(0.499f, () => seen.Add(_target.Position.X));
        Run(0.5f, () => seen.Add(_target.Position.X));
        Run(0.6f, () => seen.Add(_target.Position.X));
        for (int i = 0; i < expected.Length; i++)
            Assert.Equal(expected[i], seen[i], 0.05f);
        Assert.Equal(["play", "start", "step", "step", "complete", "kill"], _events);
        Assert.False(tween.IsAlive);
    }

    [Fact]
    public void SequenceRunsItsStepsOneAfterTheOtherAndBackAgain()
    {
        Tween first = Tween.Move(_target, new(10f, 0f, 0f), 1f), second = Tween.Move(_target, new(0f, 10f, 0f), 1f);
        first.Ease = second.Ease = Ease.Linear;
        // One cycle takes three seconds: first until 1, the pause until 2, the call at 2, second
        // until 3. As second starts where first ended, it moves from (10, 0, 0) to (0, 10, 0).
        TweenSequence sequence = new TweenSequence().Append(first).AppendPause(1f).AppendCall(() => _events.Add("call")).Append(second);
        sequence.Loops = 2;
        sequence.LoopKind = LoopKind.Yoyo;

        Run(0.5f);
        AssertNear(new(5f, 0f, 0f));
        Run(1f);
        AssertNear(new(10f, 0f, 0f));
        Assert.Empty(_events);
        Run(1f);
        AssertNear(new(5f, 5f, 0f));
        Run(1f);
        // The time is 3.5, half a second into the way back, so the place is that of 2.5. The call
        // is passed again at 4, which makes two in the end.
        AssertNear(new(5f, 5f, 0f));
        Run(1f);
        AssertNear(new(10f, 0f, 0f));
        Run(1f);
        AssertNear(new(5f, 0f, 0f));
        Run(1f);
        AssertNear(Vector3.Zero);
        Assert.Equal(["call", "call"], _events);
        Assert.False(sequence.IsAlive);
        Assert.False(second.IsAlive);
    }

    [Theory]
    [InlineData(LoopKind.Restart, 10f)]
    [InlineData(LoopKind.Incremental, 30f)]
    public void LoopingSequenceStartsEachCycleInItsPlace(LoopKind kind, float end)
    {
        TweenSequence sequence = new TweenSequence()
            .Append(Tween.Move(_target, new(4f, 0f, 0f), 1f)).Append(Tween.Move(_target, new(10f, 0f, 0f), 1f));
        sequence.Loops = 3;
        sequence.LoopKind = kind;
        // Seven seconds for three cycles of two. Incremental adds the 10 of a whole cycle each
        // time and ends at 30; Restart ends at 10 again.
        for (int i = 0; i < 70; i++)
            Run(0.1f);
        AssertNear(new(end, 0f, 0f));
    }

    [Fact]
    public void SequencesNeverHoldEachOther()
    {
        // The inner sequence sits two levels deep, so a check of direct children alone would miss
        // the first ring.
        TweenSequence inner = new(), outer = new TweenSequence().Append(new TweenSequence().Append(inner));
        Assert.Throws<ArgumentException>(() => inner.Append(outer));
        Assert.Throws<ArgumentException>(() => outer.Append(outer));
    }

    [Fact]
    public void TweenWhoseTargetIsDestroyedEndsQuietly()
    {
        int errors = Log.ErrorCount;
        Listen(Tween.Move(_target, Vector3.One, 1f));
        TweenSequence sequence = Tween.Jump(_target, Vector3.One, 1f, 3, 1f).AppendPause(1f).AppendCall(() => _events.Add("call"));
        Run(0.1f);
        _events.Clear();
        _target.GameObject.Destroy();
        Run(2f);
        Run(2f);
        // The one kill is that of the tween with listeners. The sequence could only have added
        // "call", which must not run once its target is gone.
        Assert.Equal(["kill"], _events);
        Assert.False(sequence.IsAlive);
        Assert.Equal(errors, Log.ErrorCount);
    }

    [Fact]
    public void FullTurnsShakesAndJumpsEndWhereTheyShould()
    {
        Tween turn = Tween.Turn(_target, new(0f, 720f, 0f), 1f);
        turn.Ease = Ease.Linear;
        turn.Loops = -1;
        Run(0.125f);
        // 720 degrees a second for an eighth of a second. Taken as the shortest way, two full
        // turns would be no movement at all.
        Assert.Equal(90f, _target.EulerAngles.Y, 0.1f);
        Run(100f);
        Assert.True(turn.IsAlive);
        turn.Kill();

        _target.Position = Vector3.One;
        Tween.ShakePosition(_target, new(2f, 2f, 2f), 1f);
        Run(0.33f);
        Assert.NotEqual(Vector3.One, _target.Position);
        Run(1f);
        AssertNear(Vector3.One);

        Tween endless = Tween.ShakePosition(_target, Vector3.One, seconds: 1e7f, vibrations: 1000);
        Run(0.33f);
        Assert.InRange(Vector3.Distance(_target.Position, Vector3.One), 0.001f, 1.01f);
        // The rewound shake isn't killed, yet it must leave the target alone from here on, or the
        // positions of the jump below would be off.
        endless.Rewind();
        AssertNear(Vector3.One);

        Tween.Jump(_target, new(1f, 1f, 7f), power: 2f, jumps: 3, seconds: 3f);
        Run(0.5f);
        // Each of the three hops takes a second. Half way through the first, the target is 2 above
        // its start and has gone 1 of the 6 units along Z.
        AssertNear(new(1f, 3f, 2f));
        Run(3f);
        AssertNear(new(1f, 1f, 7f));
    }

    [Fact]
    public void TweenObeysPauseAndRewind()
    {
        Tween tween = Listen(Tween.MoveLocal(_target, new(0f, 4f, 0f), 1f));
        tween.IsRelative = true;
        _target.LocalPosition = new(0f, 1f, 0f);
        Run(0.5f);
        tween.Pause();
        Run(5f);
        // The start is read when the tween first runs, so the 1 set after its creation counts. The
        // default ease has covered three quarters at half time: 1 + 0.75 * 4 = 4.
        AssertNear(new(0f, 4f, 0f));
        tween.Rewind();
        AssertNear(new(0f, 1f, 0f));
        tween.Play();
        Run(1f);
        AssertNear(new(0f, 5f, 0f));
        Assert.Equal(["play", "start", "rewind", "play", "step", "complete", "kill"], _events);
    }

    [Fact]
    public void RunningTweensAllocateNothing()
    {
        Tween tween = Tween.Move(_target, Vector3.One, 1f);
        tween.Loops = -1;
        // Two frames go first, so that what is allocated once at the start isn't counted. The
        // hundred measured ones last three seconds and so include loop ends.
        Run(0.1f);
        Run(0.1f);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++)
            _world.RunFrame(0.03f);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    /// <summary>
    /// The handlers are set after the tween was made and still hear "play" and "start", so neither
    /// may be raised before the first frame.
    /// </summary>
    private Tween Listen(Tween tween)
    {
        tween.Started = () => _events.Add("start");
        tween.Played = () => _events.Add("play");
        tween.StepCompleted = () => _events.Add("step");
        tween.Completed = () => _events.Add("complete");
        tween.Rewound = () => _events.Add("rewind");
        tween.Killed = () => _events.Add("kill");
        return tween;
    }

    private void Run(float seconds, Action? then = null)
    {
        _world.RunFrame(seconds);
        then?.Invoke();
    }

    private void AssertNear(Vector3 expected)
        => Assert.True(Vector3.Distance(expected, _target.Position) < 0.02f, $"expected {expected}, is {_target.Position}");
}
