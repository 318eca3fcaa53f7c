using Client.Tests.Actors;
using Tools.Plots;
using Tools.Plots.Events;
using Tools.Plots.Records;

namespace Client.Tests.Tools.Plots;

/// <summary>What events hear when the clock moves.</summary>
public sealed class PlotTimelineTests : IDisposable
{
    private readonly ActorWorld _world = new();
    private readonly PlotMgr _plot = new GameObject("plot").AddComponent<PlotMgr>();
    private readonly List<string> _heard = [];

    public void Dispose() => _world.Dispose();

    /// <summary>The event lasts from 2 to 4, the line until 10.</summary>
    [Theory]
    [InlineData(0f, 1f, "")]
    [InlineData(0f, 2f, "begin")]
    [InlineData(1f, 3f, "begin")]
    [InlineData(2f, 3f, "update 1")]
    [InlineData(0f, 5f, "finish")]
    [InlineData(3f, 4f, "finish")]
    [InlineData(5f, 6f, "")]
    [InlineData(3f, 2f, "rewind out")]
    [InlineData(3f, 0f, "rewind out")]
    [InlineData(5f, 3f, "rewind in")]
    [InlineData(5f, 1f, "")]
    [InlineData(12f, 4f, "rewind in")]
    public void EventHearsOneThingAboutEachMoveOfTheClock(float from, float to, string expected)
    {
        _plot.stayTime = 10f;
        _plot.SetRunningTime(from);
        _plot.events.Add(new Listener(_heard) { startTime = 2f, duration = 2f });
        _plot.SetRunningTime(to);
        Assert.Equal(expected, string.Join(", ", _heard));
    }

    [Fact]
    public void PlotRunsUntilItIsStopped()
    {
        _plot.events.Add(new Listener(_heard) { startTime = 0.1f, duration = 100f });
        _plot.Play();
        _heard.Clear();
        _world.Run(0.25f, frames: 3);
        Assert.Equal(0.75f, _plot.runningTime);
        _plot.Stop();
        _world.Run(0.25f);
        Assert.Equal(["begin", "update 0.4", "update 0.65", "rewind out", "finish"], _heard);
        Assert.Equal(0f, _plot.runningTime);
    }

    [Fact]
    public void DestroyedPlotLeavesNothingBehind()
    {
        _plot.Play();
        _world.Run(0.1f);
        Assert.NotNull(GameObject.Find("AudioSource"));
        _plot.GameObject.Destroy();
        _world.Run(0.1f, frames: 2);
        Assert.Null(GameObject.Find("AudioSource"));
        Assert.False(PlotMgr.m_isRuning);
        Assert.Empty(_world.Scripts.Errors);
    }

    private sealed class Listener(List<string> heard) : PlotActionItem
    {
        public override PlotEventData ToData() => new PlotEyesActionData();

        public override void OnBegin() => heard.Add("begin");

        public override void OnFinish() => heard.Add("finish");

        public override void UpdateTime(float elapsed) => heard.Add(FormattableString.Invariant($"update {elapsed:0.##}"));

        public override void OnRewindOut() => heard.Add("rewind out");

        public override void OnRewindIn() => heard.Add("rewind in");
    }
}
