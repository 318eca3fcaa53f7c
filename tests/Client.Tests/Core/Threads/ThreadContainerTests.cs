/*
 * Checks the observer base class and the scheduled queue built on it. The queue observes a ticker
 * and counts each notification as one second, so the test decides when time passes, while due jobs
 * run on the worker threads. Results therefore come back through a blocking collection, whose Take
 * waits for the worker.
 */
using System.Collections.Concurrent;
using Client.Core.Threads;

namespace Client.Tests.Core.Threads;

public sealed class ThreadContainerTests
{
    [Fact]
    public void ObserversHearOfEachChangeOnceTheLastFirst()
    {
        List<string> calls = [];
        Subject subject = new();
        Listener first = new(argument => calls.Add($"first {argument}")), second = new(argument => calls.Add($"second {argument}"));
        subject.AddObserver(first);
        subject.AddObserver(second);
        // Adding the same observer again changes nothing: it is called once and the count stays at
        // two.
        subject.AddObserver(first);
        // Nothing is sent until a change has been marked, and sending clears the mark, so the
        // second "news" below reaches nobody.
        subject.NotifyObservers("nothing new");
        subject.Change();
        Assert.True(subject.HasChanged());
        subject.NotifyObservers("news");
        subject.NotifyObservers("news");
        Assert.Equal(["second news", "first news"], calls);
        Assert.Equal(2, subject.CountObservers());
        Assert.Equal("Observer", Assert.Throws<ArgumentNullException>(() => subject.AddObserver(null!)).ParamName);
    }

    [Fact]
    public void ScheduledTasksRunInOrderWhenTheirSecondsAreOver()
    {
        BlockingCollection<string> done = [];
        Subject ticker = new();
        ScheduledQueue queue = new(ticker);
        queue.Schedule(new Job(() => done.Add("third second, a")), 3);
        queue.Schedule(new Job(() => done.Add("third second, b")), 3);
        // Due at the first tick along with the next job, which shows that an exception does not
        // end the worker. A negative delay counts as due at once.
        queue.Schedule(new Job(() => throw new InvalidOperationException("on purpose")), 0);
        queue.Schedule(new Job(() => done.Add("at once")), -5);
        NetWorkerThread.StartThread();
        Tick();
        Assert.Equal("at once", done.Take());
        Tick();
        // Scheduled after the second tick with a delay of 2, so it is due at the fourth and must
        // not appear with the two jobs of the third.
        queue.Schedule(new Job(() => done.Add("later")), 2);
        Tick();
        Assert.Equal(["third second, a", "third second, b"], [done.Take(), done.Take()]);
        Assert.False(done.TryTake(out _, 50));

        int threads = NetWorkerThread.GetThreadCount();
        NetWorkerThread.StopAll();
        // A job that falls due after StopAll is still run; the thread count goes down only some
        // time later, hence the polling.
        Tick();
        Assert.Equal("later", done.Take());
        Eventually.True(() => NetWorkerThread.GetThreadCount() < threads);

        void Tick()
        {
            // Without a marked change NotifyObservers would do nothing and no second would pass.
            ticker.Change();
            ticker.NotifyObservers();
        }
    }

    private sealed class Subject : Observable
    {
        public void Change() => SetChanged();
    }

    private sealed class Listener(Action<object?> call) : IObserver
    {
        public void Notify(Observable subject, object? argument) => call(argument);
    }

    private sealed class Job(Action action) : Runnable
    {
        public override void Run() => action();
    }
}
