/*
 * Checks how TaskQueue spreads work over frames under a limit of count or time, and how it copes
 * with failures, other threads and a lost runner. Most tests queue actions that append numbers to
 * a shared list and then let AssertFrames run a frame for each expected state. The runner is a
 * game object with the queue's name, which tests destroy to see it replaced.
 */
using System.Collections;
using Client.Core.Threads;

namespace Client.Tests.Core.Threads;

public sealed class TaskQueueTests : IDisposable
{
    private readonly World _world = new();
    private readonly TaskQueue _queue = new("test");
    private readonly List<int> _done = [];

    public void Dispose() => _world.Dispose();

    [Fact]
    public void CountLimitSpreadsActionsOverFramesInOrder()
    {
        _queue.SetActionCountLimit(2);
        Add(1, 2, 3, 4, 5);
        Assert.Equal(2, _queue.GetActionCountLimit());
        // The first frame of a new queue runs nothing; after that two actions a frame go through,
        // and the last one alone.
        AssertFrames([], [1, 2], [1, 2, 3, 4], [1, 2, 3, 4, 5]);

        _queue.SetActionCountLimit(1);
        _queue.RunOrQueue(() => _done.Add(6)); // within the budget: at once
        Add(8);
        _queue.RunOrQueue(() => _done.Add(7)); // beyond it: before what comes through AddAction
        // Action 6 has used the budget of one, so the first frame adds nothing; 7 and 8 then take
        // a frame each.
        AssertFrames([1, 2, 3, 4, 5, 6], [1, 2, 3, 4, 5, 6, 7], [1, 2, 3, 4, 5, 6, 7, 8]);
    }

    /// <summary>
    /// Infinity, NaN, a value too large to matter and a negative one all mean no limit, so all
    /// three actions are done by the second frame.
    /// </summary>
    [Theory, InlineData(float.PositiveInfinity), InlineData(float.NaN), InlineData(float.MaxValue), InlineData(-1f)]
    public void TimeLimitThatIsNoneHoldsNothingBack(float seconds)
    {
        _queue.SetActionTimeLimit(seconds);
        int done = 0;
        for (int i = 0; i < 3; i++)
            _queue.AddAction(() => done++);
        _world.RunFrame(0.02f);
        _world.RunFrame(0.02f);
        Assert.Equal(3, done);
    }

    [Fact]
    public void TimeLimitStopsFurtherActionsAndCountsNestedOnesOnce()
    {
        ManualTime time = new();
        Clock.UseSource(time);
        _queue.SetActionTimeLimit(0.05f);
        for (int i = 1; i <= 2; i++)
        {
            // The loop variable is shared by all closures, so without this copy both actions would
            // see its final value.
            int number = i;
            _queue.AddAction(() =>
            {
                _done.Add(number);
                time.Advance(0.06);
                _queue.RunOrQueue(() => _done.Add(-number)); // the outer one has used the budget up
            });
        }
        // Action 1 takes 0.06 of the 0.05 seconds allowed, so 2 waits a frame, and so does the
        // nested -1. Once 2 has run, -1 and -2 take no time and share the last frame.
        AssertFrames([], [1], [1, 2], [1, 2, -1, -2]);
    }

    [Fact]
    public void FailingWorkIsDroppedAndTheRestGoesOn()
    {
        static IEnumerator Broken()
        {
            yield return null;
            throw new InvalidOperationException("on purpose");
        }

        IEnumerator Slow()
        {
            yield return Wait.Seconds(2f); // a step a frame, whatever is yielded
            _done.Add(2);
        }

        _queue.AddAction(() => throw new InvalidOperationException("on purpose"));
        _queue.AddCoroutine(Broken());
        _queue.AddCoroutine(Slow());
        Add(1);
        // Slow takes its first step in the second frame and finishes in the third, although only
        // hundredths of a second have passed of the two it asks for.
        AssertFrames([], [1], [1, 2], [1, 2]);
        Add(3);
        AssertFrames([1, 2, 3]);
    }

    [Fact]
    public void WorkFromOtherThreadsRunsAlsoWhenTheRunnerIsMissing()
    {
        OnAnotherThread(() => Add(1));
        _world.RunFrame(0f);
        _world.RunFrame(0f);
        Assert.Equal([1], _done);

        _queue.SetActionCountLimit(7);
        // Takes the runner away while work is still to come: the queue must get a new one and give
        // it the limit of 7.
        GameObject.Find("test")!.DestroyNow();
        OnAnotherThread(() => Add(2));
        _world.RunFrame(0f);
        _world.RunFrame(0f);
        Assert.Equal([1, 2], _done);
        Assert.Equal(7, _queue.GetActionCountLimit());

        GameObject.Find("test")!.DestroyNow();
        // Set while there is no runner, so the queue itself has to remember the value until
        // EnsureRunner.
        _queue.SetActionCountLimit(3);
        _queue.EnsureRunner();
        Assert.Equal(3, _queue.GetActionCountLimit());
    }

    private static void OnAnotherThread(Action action)
    {
        Thread thread = new(() => action());
        thread.Start();
        // Joining makes sure that the work is queued before the next frame.
        thread.Join();
    }

    private void Add(params int[] numbers)
    {
        foreach (int number in numbers)
            _queue.AddAction(() => _done.Add(number));
    }

    /// <summary>
    /// Each array is the whole list expected after one more frame, not just what that frame adds.
    /// </summary>
    private void AssertFrames(params int[][] doneAfterFrame)
    {
        foreach (int[] expected in doneAfterFrame)
        {
            _world.RunFrame(0.01f);
            Assert.Equal(expected, _done);
        }
    }
}
