using System.Globalization;
using Client.Lua;
using Client.Timers;
using static Client.Lua.LuaResult;

namespace Client.Script;

/// <summary>Clocks, the calendar and cool-downs. Times are milliseconds unless a function says otherwise.</summary>
public static partial class GameUtil
{
    private static TimeUtil Time => TimeUtil.Server;

    /// <summary>The server's time in whole seconds since 1970.</summary>
    public static int GetServerGMTTime(nint L) => Give(L, Time.GetServerGMTTime());

    public static int GetServerMillisecondsTime(nint L) => Give(L, Time.GetServerMillisecondsTime());

    public static int GetMillisecondsFromEpoch(nint L) => Give(L, TimeUtil.GetMillisecondsFromEpoch());

    /// <summary>Since the machine started; wraps after 25 days.</summary>
    public static int GetTickCount(nint L) => Give(L, Environment.TickCount);

    /// <summary>The two time stamps that go with a message to the server.</summary>
    public static int GetServerSendTime(nint L)
    {
        double moment = LuaNativeApi.lua_tonumber(L, 1) + TimeUtil.GetMillisecondsFromEpoch();
        LuaNativeApi.lua_pushnumber(L, (uint)(int)Math.Clamp(moment, int.MinValue, int.MaxValue));
        LuaNativeApi.lua_pushnumber(L, (ushort)(long)TimeUtil.GetMillisecondsSinceStart());
        return 2;
    }

    /// <summary>How far a server's time is ahead of this device's clock.</summary>
    public static int GetServerDeltaTime(nint L) => Give(L, LuaNativeApi.lua_tonumber(L, 1) - TimeUtil.GetMillisecondsFromEpoch());

    /// <summary>In minutes.</summary>
    public static int SetTimeZoneBias(nint L)
    {
        Time.SetTimeZoneBias(LuaNativeApi.lua_tointeger(L, 1));
        return 0;
    }

    /// <summary>Year, month, day, day of the week (Sunday is 0), hour, minute and second of a moment in seconds since 1970, or of now.</summary>
    public static int SystemLocalTime(nint L)
    {
        DateTime moment = LuaNativeApi.lua_isnumber(L, 1)
            ? DateTime.UnixEpoch.AddMilliseconds(Math.Round(LuaNativeApi.lua_tonumber(L, 1) * 1000)).ToLocalTime()
            : DateTime.Now;
        ReadOnlySpan<int> parts = [moment.Year, moment.Month, moment.Day, (int)moment.DayOfWeek, moment.Hour, moment.Minute, moment.Second];
        foreach (int part in parts)
            LuaNativeApi.lua_pushinteger(L, part);
        return parts.Length;
    }

    /// <summary>Milliseconds since 1970 as a text, which keeps all digits.</summary>
    public static int GetDateTime(nint L) => Give(L, Math.Round(TimeUtil.GetMillisecondsFromEpoch()).ToString("0", CultureInfo.InvariantCulture));

    public static int GetAllTimerDebugInfo(nint L) => Give(L, TimerService.GetAllTimerDebugInfo());

    public static int GetTotalTimerCount(nint L) => Give(L, TimerService.TotalCount);

    public static int AddCoolDownData(nint L)
    {
        Time.AddCoolDownData(LuaNativeApi.lua_tointeger(L, 1), LuaNativeApi.lua_tointeger(L, 2) / 1000f, LuaNativeApi.lua_tointeger(L, 3) / 1000f);
        return 0;
    }

    /// <summary>Starts a cool-down anew with its whole time.</summary>
    public static int UpdateCoolDownData(nint L)
    {
        float seconds = LuaNativeApi.lua_tointeger(L, 2) / 1000f;
        Time.AddCoolDownData(LuaNativeApi.lua_tointeger(L, 1), seconds, seconds);
        return 0;
    }

    /// <summary>The remaining and the whole time of a cool-down, in seconds.</summary>
    public static int GetCoolDownData(nint L)
    {
        CoolDownData? data = Time.GetCoolDownData(LuaNativeApi.lua_tointeger(L, 1));
        LuaNativeApi.lua_pushnumber(L, data?.remaining ?? 0f);
        LuaNativeApi.lua_pushnumber(L, data?.total ?? 0f);
        return 2;
    }
}
