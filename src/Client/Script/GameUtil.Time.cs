using Client.Lua;
using Client.Timers;

namespace Client.Script;

/// <summary>Clocks and the calendar. Times are milliseconds unless a function says otherwise.</summary>
public static partial class GameUtil
{
    /// <summary>The server's time in whole seconds since 1970.</summary>
    [ScriptFunction]
    public static int GetServerGMTTime() => TimeUtil.Server.GetServerGMTTime();

    [ScriptFunction]
    public static double GetServerMillisecondsTime() => TimeUtil.Server.GetServerMillisecondsTime();

    [ScriptFunction]
    public static double GetMillisecondsFromEpoch() => TimeUtil.GetMillisecondsFromEpoch();

    /// <summary>Since the machine started; wraps after 25 days.</summary>
    [ScriptFunction]
    public static int GetTickCount() => Environment.TickCount;

    /// <summary>The two time stamps that go with a message to the server.</summary>
    [ScriptFunction(IsLenient = true)]
    public static (uint SinceEpoch, ushort SinceStart) GetServerSendTime(double offset)
    {
        double moment = Math.Clamp(offset + TimeUtil.GetMillisecondsFromEpoch(), int.MinValue, int.MaxValue);
        return (unchecked((uint)(int)moment), unchecked((ushort)(long)TimeUtil.GetMillisecondsSinceStart()));
    }

    /// <summary>How far a server's time is ahead of this device's clock.</summary>
    [ScriptFunction(IsLenient = true)]
    public static double GetServerDeltaTime(double serverTime) => serverTime - TimeUtil.GetMillisecondsFromEpoch();

    [ScriptFunction(IsLenient = true)]
    public static void SetTimeZoneBias(int minutes) => TimeUtil.Server.SetTimeZoneBias(minutes);

    /// <summary>The parts of a moment in seconds since 1970, or of now when the argument is no number. Sunday is day 0 of the week.</summary>
    [ScriptFunction]
    public static (int Year, int Month, int Day, int DayOfWeek, int Hour, int Minute, int Second) SystemLocalTime(double? seconds = null)
    {
        DateTime moment = seconds is { } given ? DateTime.UnixEpoch.AddMilliseconds(Math.Round(given * 1000)).ToLocalTime() : DateTime.Now;
        return (moment.Year, moment.Month, moment.Day, (int)moment.DayOfWeek, moment.Hour, moment.Minute, moment.Second);
    }

    /// <summary>Milliseconds since 1970 as a text, which keeps all digits.</summary>
    [ScriptFunction]
    public static string GetDateTime() => Math.Round(TimeUtil.GetMillisecondsFromEpoch()).ToString("0");
}
