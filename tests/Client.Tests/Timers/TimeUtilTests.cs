/*
 * Checks the server clock, the cool-downs and the interval timer. The clock tests compare with the
 * real local time, so they allow a second or two of drift between two readings; the others pass
 * their own time steps and are exact but for rounding.
 */
using Client.Timers;

namespace Client.Tests.Timers;

public sealed class TimeUtilTests
{
    private readonly TimeUtil _time = new();

    [Fact]
    public void ServerClockFollowsTheLastSynchronisationInEveryUnit()
    {
        double local = TimeUtil.GetMillisecondsFromEpoch();
        Assert.Equal(local, _time.GetServerMillisecondsTime(), tolerance: 1000);
        // Before the first synchronisation the milliseconds fall back on the local clock, but the
        // seconds are 0.
        Assert.Equal(0, _time.GetServerSeconds());

        // One hour, far beyond the tolerance, so a clock that ignored the server would show.
        const double ahead = 3_600_000;
        _time.OnServerTime(sendMs: 0, local + ahead, flag: 0);
        Assert.Equal(local + ahead + 50, _time.GetServerMillisecondsTime(), tolerance: 1000);
        Assert.Equal((local + ahead) / 1000, _time.GetServerSeconds(), tolerance: 1);
        Assert.Equal((local + ahead) / 1000, _time.GetServerGMTTime(), tolerance: 2);

        // Sent 10 s ago by the local clock, so 10 000 ms are added to the server's time, and 50
        // more. A send time of 0 above added no round trip.
        _time.OnServerTime(sendMs: local - 10_000, local, flag: 0); // the whole round trip is added
        Assert.Equal(local + 10_050, _time.GetServerMillisecondsTime(), tolerance: 1000);
        // Values that are no usable time must leave the last synchronisation in force.
        foreach (double senseless in new[] { double.NaN, double.PositiveInfinity, -1, 1e300 })
            _time.OnServerTime(sendMs: 0, senseless, flag: 0);
        Assert.Equal(local + 10_050, _time.GetServerMillisecondsTime(), tolerance: 1000);
    }

    /// <summary>
    /// The remaining time is held between 0 and the total, 12 of 10 becoming 10. A negative total
    /// is stored as it is, with nothing remaining.
    /// </summary>
    [Theory]
    [InlineData(12f, 10f, 10f)]
    [InlineData(-3f, 10f, 0f)]
    [InlineData(5f, -1f, 0f)]
    public void CoolDownStaysWithinItsTotal(float remaining, float total, float expected)
    {
        _time.AddCoolDownData(7, remaining, total);
        Assert.Equal(expected, _time.GetCoolDownData(7)!.remaining);
        Assert.Equal(total, _time.GetCoolDownData(7)!.total);
        Assert.Null(_time.GetCoolDownData(8));
    }

    [Fact]
    public void CoolDownEndsAtExactlyZero()
    {
        _time.AddCoolDownData(1, 0.5f, 1f);
        Assert.True(_time.Tick(0.2f));
        Assert.Equal(0.3f, _time.GetCoolDownData(1)!.remaining, tolerance: 1e-6f);
        // 0.8 is more than the 0.3 left. It must stop at 0, and stay there on the next tick.
        _time.Tick(0.8f);
        _time.Tick(0.8f);
        Assert.Equal(0f, _time.GetCoolDownData(1)!.remaining);
    }

    [Fact]
    public void IntervalTimerFiresOnceUnlessItRepeats()
    {
        int calls = 0;
        IntervalTimer timer = new(2f) { callback = () => calls++ };
        Assert.Equal([false, true, false, false], new[] { 1f, 1f, 1f, 5f }.Select(timer.Tick));
        timer.Restart();
        timer.SetRepeat(true);
        Assert.Equal([true, false, true], new[] { 2f, 1f, 1f }.Select(timer.Tick));
        // One call from the single run and two from the repeated one.
        Assert.Equal(3, calls);

        // Made with a call count, the timer ignores the seconds and fires on every second tick,
        // even when they are 0.
        IntervalTimer counter = new(callCount: 2);
        counter.SetRepeat(true);
        Assert.Equal([false, true, false, true], new[] { 0f, 0f, 9f, 9f }.Select(counter.Tick));
        counter.Reset();
        Assert.False(counter.Tick(9f));
    }
}
