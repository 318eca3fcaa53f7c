/*
 * Checks which of two screen timeout requests wins, and that removing both brings back the
 * system's own timeout.
 */
using Client.Settings;
using Engine.Device;

namespace Client.Tests.Settings;

public sealed class SystemSettingRefresherTests
{
    /// <summary>
    /// At equal priority 120 beats 90, but between -2 and 90 the first request holds. At priority
    /// 0, 60 and 90 give -2, while -1 still counts.
    /// </summary>
    [Theory]
    [InlineData(10, 60, 10, -1, -1)]
    [InlineData(5, 120, 10, 30, 30)]
    [InlineData(3, -2, 3, 90, -2)]
    [InlineData(3, 90, 3, -2, 90)]
    [InlineData(3, 90, 3, 120, 120)]
    [InlineData(0, 60, 0, -1, -1)]
    [InlineData(0, 60, 0, 90, -2)]
    public void HighestPriorityDecidesThenWhoeverStaysAwakeLonger(int priority1, int timeout1, int priority2, int timeout2, int expected)
    {
        using World world = new();
        SystemSettingRefresher refresher = new();
        int first = refresher.AddRequest(), second = refresher.AddRequest();
        refresher.SetRequest(first, priority1, timeout1);
        refresher.SetRequest(second, priority2, timeout2);
        Assert.Equal(expected, Screen.SleepTimeout);
        refresher.RemoveRequest(first);
        refresher.RemoveRequest(second);
        Assert.Equal(Screen.SystemSleep, Screen.SleepTimeout);
    }
}
