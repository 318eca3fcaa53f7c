/*
 * Checks how work gets to the main thread and how a thread that waits for it is let go. The test's
 * own thread plays the main thread and runs frames by hand, while others block in RunUntilFinish.
 * The waiting side can go on only through what the test thread does, so the tests first see to it
 * that the waiter has started or keep running frames until it is done.
 */
using System.Collections;
using Client.Core.Threads;

namespace Client.Tests.Core.Threads;

public sealed class MainThreadTaskTests : IDisposable
{
    private readonly World _world = new();

    /// <summary>
    /// Field initializers run before this body, so the world exists when Init is called.
    /// </summary>
    public MainThreadTaskTests() => MainThreadTask.Init();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void TasksRunInOrderInTheNextFrameWithThoseTheyQueue()
    {
        List<string> calls = [];
        MainThreadTask.RunAsync(() =>
        {
            calls.Add("first");
            MainThreadTask.RunAsync(() => calls.Add("queued by first"));
        });
        MainThreadTask.RunAsync(() => calls.Add("second"));
        Assert.Empty(calls);
        _world.RunFrame(0f);
        // The task queued during the frame still runs in it, but behind those already waiting.
        Assert.Equal(["first", "second", "queued by first"], calls);
    }

    [Fact]
    public void WaitingThreadGoesOnAfterTheLastStep()
    {
        bool isOver = false;
        IEnumerator Steps()
        {
            yield return Wait.Seconds(2f);
            isOver = true;
        }

        Thread waiting = new(() => MainThreadTask.RunUntilFinish(Steps()));
        waiting.Start();
        Eventually.True(() => waiting.ThreadState.HasFlag(ThreadState.WaitSleepJoin)); // its task is queued
        // The first frame starts the steps, the second leaves one second to wait, and the third
        // ends it. The checks before each frame show that the thread is still blocked.
        for (int i = 0; i < 3; i++)
        {
            Assert.False(waiting.Join(60));
            Assert.False(isOver);
            _world.RunFrame(1f);
        }
        waiting.Join();
        Assert.True(isOver);
    }

    [Theory, InlineData("the task throws"), InlineData("cancelled"), InlineData("released"), InlineData("scene loaded")]
    public void WaitingThreadIsNeverForgotten(string what)
    {
        MainThreadTask.DoneFlag cancel = new();
        if (what == "cancelled")
            cancel.Set();
        // The exception stays on the main thread: the waiting call returns normally, as it does in
        // the other three cases.
        Task waiting = Task.Run(() => MainThreadTask.RunUntilFinish(
            () => throw new InvalidOperationException("on purpose"), cancel));
        // May come before or after the worker has queued its task; the wait must end either way.
        if (what == "released")
            MainThreadTask.Release();
        if (what == "scene loaded")
            LoadEmptyScene();
        Eventually.True(() =>
        {
            _world.RunFrame(0.01f);
            return waiting.IsCompleted;
        });
        Assert.True(waiting.IsCompletedSuccessfully);
        _world.RunFrame(0f);
    }

    [Fact]
    public void OnTheMainThreadAnActionRunsInsideTheCall()
    {
        bool hasRun = false;
        MainThreadTask.RunUntilFinish(() => hasRun = true);
        Assert.True(hasRun);

        static IEnumerator Endless()
        {
            yield return null;
        }

        // Steps need further frames, which a blocked main thread could not run, so the call
        // refuses them instead of hanging.
        Assert.Throws<InvalidOperationException>(() => MainThreadTask.RunUntilFinish(Endless()));
    }

    private static void LoadEmptyScene()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        File.WriteAllText(Path.Combine(folder, "empty.scene.json"), """{ "objects": [] }""");
        Engine.Assets.BuiltInResources.Mount(folder);
        World.Current.LoadSceneNow("empty");
        // The scene has been loaded by the time LoadSceneNow returns, so its file is no longer
        // needed.
        Directory.Delete(folder, recursive: true);
    }
}
