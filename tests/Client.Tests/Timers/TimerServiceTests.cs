/*
 * Checks the timer service through Lua callbacks: order, repetition, own clocks, changes made from
 * inside a callback, and the release of callbacks. The constructor makes a fresh service and
 * offers it to scripts through four native functions. Callbacks note their names in the global
 * "calls". AssertCalls moves time by a quarter of a second per expected text, ticks the service,
 * then compares and empties the notes.
 */
using Client.App;
using Client.Lua;
using Client.Tests.Lua;
using Client.Timers;

namespace Client.Tests.Timers;

public sealed class TimerServiceTests : IDisposable
{
    /// <summary>
    /// Static because the native functions below are static and receive only the Lua state. The
    /// constructor replaces it for each test.
    /// </summary>
    private static TimerService _service = null!;

    private readonly World _world = new();
    private readonly ScriptHost _scripts = new();

    public TimerServiceTests()
    {
        _service = new();
        _scripts.Define("AddTimer", AddTimer);
        _scripts.Define("Remove", Remove);
        _scripts.Define("SetSpeed", SetSpeed);
        _scripts.Define("Clear", Clear);
        // The keys of "functions" are weak, so the table doesn't keep a callback alive. After a
        // collection countFunctions therefore counts only those still held elsewhere, which shows
        // whether the service let go of them.
        _scripts.Run("""
            calls = ""
            functions = setmetatable({}, { __mode = "k" })
            function note(text) calls = calls .. text .. " " end
            function add(interval, once, callback, argument, speed)
                functions[callback] = true
                return AddTimer(interval, once, callback, argument, speed)
            end
            function countFunctions()
                collectgarbage() collectgarbage()
                local count = 0
                for _ in pairs(functions) do count = count + 1 end
                return count
            end
            """);
    }

    public void Dispose()
    {
        // The timers hold references into the Lua state, so they are cleared while it still
        // exists.
        _service.Clear();
        _scripts.Dispose();
        _world.Dispose();
    }

    [Fact]
    public void TimersFireInTheirOrderAtOrAfterTheirTime()
    {
        _scripts.Run("""
            add(0.5, false, function(text) note(text) end, "half")
            add(0.25, true, function(text) note(tostring(text)) end)
            add(0, false, function() note("always") end)
            """);
        AssertCalls("nil always", "half always", "always", "half always");
        Assert.Equal(2, TimerService.TotalCount);
        // The timer that fired once has released its function; the two repeating ones keep theirs.
        Assert.Equal("2", _scripts.Run("return countFunctions()"));
    }

    [Fact]
    public void RepeatedTimerWaitsItsWholeTimeAfterEachCall()
    {
        _scripts.Run("add(0.4, false, function() note('late') end)");
        // The calls come at 0.5, 1.0 and 1.5 s. The next wait starts at the late call, not at the
        // time it was due; a fixed beat of 0.4 would put the third call at 1.25 s.
        AssertCalls("", "late", "", "late", "", "late");
    }

    [Fact]
    public void CallbacksMayAddAndRemoveTimers()
    {
        _scripts.Run("""
            add(0, true, function()
                note("first")
                Remove(second)
                add(0, true, function() note("added") end)
                Remove(add(0, true, function() note("never") end))
            end)
            second = add(0, false, function() note("second") end)
            """);
        // "second" was due in the same tick, so removing it comes too late for this call but ends
        // its repetition. Timers added by a callback wait for the next tick, which is why the one
        // removed at once never fires.
        AssertCalls("first second", "added", "");
        Assert.Equal(0, TimerService.TotalCount);
        Assert.Equal("0", _scripts.Run("return countFunctions()"));
    }

    [Fact]
    public void CallbackMayClearTheService()
    {
        _scripts.Run("""
            add(0, false, function() note("before") end)
            add(0, true, function()
                add(0, true, function() note("added before") end)
                Clear()
                note("cleared")
                add(0, true, function() note("added after") end)
            end)
            add(0, false, function() note("behind") end)
            """);
        // Clear is stricter than Remove: "behind" was due in this tick as well and is not called.
        // The timer added before Clear is lost, the one added after it lives.
        AssertCalls("before cleared", "added after", "");
        Assert.Equal(0, TimerService.TotalCount);
        Assert.Equal("0", _scripts.Run("return countFunctions()"));
    }

    [Fact]
    public void OwnClockRunsAtTheTimersSpeed()
    {
        _scripts.Run("""
            add(1, true, function() note("twice") end, nil, 2)
            add(1, true, function() note("once") end, nil, 1)
            add(1, true, function() note("never") end, nil, 0)
            mine = add(0.25, false, function() SetSpeed(mine, 0) note("own") end, nil, 1)
            """);
        // The first tick only starts an own clock, so 0.25 s fires in the second frame. At speed 2
        // a second takes two more frames and ends in the third, at speed 1 it ends in the fifth,
        // and at speed 0 it never does.
        AssertCalls("", "own", "twice own", "own", "once own"); // a change by its own callback doesn't count
    }

    [Fact]
    public void CallbackMayChangeATimerThatItHasJustAdded()
    {
        _scripts.Run("add(0, true, function() SetSpeed(add(1, true, function() note('quick') end, nil, 1), 4) end)");
        // The change to speed 4 counts here, as the timer isn't the one being called. Added in the
        // first frame and started in the second, it gains 0.25 * 4 = 1 in the third.
        AssertCalls("", "", "quick");
    }

    [Fact]
    public void OwnClockStillRunsAfterTwoDays()
    {
        while (Clock.Time < 172_800f)
            _world.RunFrame(100_000f);
        _scripts.Run("add(1, true, function() note('second') end, nil, 1)");
        // At this size a float moves in steps of 1/64 s, so adding 0.005 to it would change
        // nothing. The 210 ticks make 1.05 s, and the timer gets there only if it counts its own
        // time apart from the big one.
        GameTime.Set(Clock.ExactTime, 0.005f);
        for (int i = 0; i < 210; i++)
            _service.Tick();
        Assert.Equal("second ", _scripts.Run("return calls"));
    }

    [Fact]
    public void FailingCallbackIsLoggedAndItsTimerGoesOn()
    {
        _scripts.Run("""
            function FormatFunctionInfo() return "the description" end
            add(0, true, function() error("on purpose") end)
            add(0, false, function() note("next") end)
            """);
        AssertCalls("next", "next");
        // The service asks the script's FormatFunctionInfo to describe the callback and ends the
        // message with its answer.
        Assert.EndsWith("\ncallback: the description", Assert.Single(_scripts.Errors));
        // Neither the error nor the call may leave a value on the Lua stack, or it would grow with
        // each failure.
        Assert.Equal(0, LuaNativeApi.lua_gettop(_scripts.L));
    }

    [Fact]
    public void ResetTimerWaitsAnew()
    {
        int id = int.Parse(_scripts.Run("return add(0.5, true, function() note('late') end)")!);
        AssertCalls("");
        _service.ResetTimer(id);
        // Without the reset the timer would fire in the first of these frames.
        AssertCalls("", "late");
    }

    [Fact]
    public void ResetTimerWaitsAnewByItsOwnClock()
    {
        int id = int.Parse(_scripts.Run("return add(1, true, function() note('late') end, nil, 2)")!);
        AssertCalls("", "");
        _service.ResetTimer(id);
        // After the reset the clock spends a tick on starting again, then needs two frames of 0.5.
        // Without it the first of these frames would have fired.
        AssertCalls("", "", "late");
    }

    [Fact]
    public void ListingNamesOwnersAndRepeatedCallbacks()
    {
        GameObject owner = new("owner");
        TimerService.RegisterOwner(_service, owner);
        _scripts.Run("""
            function FormatFunctionInfo(f) return f == shared and "shared" or "other" end
            function shared() end
            add(1, true, shared) add(2, false, shared) add(3, true, function() end)
            """);
        string text = TimerService.GetAllTimerDebugInfo();
        // The id is matched loosely, only the other values are fixed.
        Assert.Matches(@"^owner: \n  id: \d+, ttl: 1, end_time: 1, once: True, cb: shared\n", text);
        Assert.EndsWith("\n------------------------------\n-- duplicated callbacks: \n  shared = 2\n", text);
        // With its owner destroyed, the service's timers are no longer listed and the text begins
        // with the separator.
        owner.DestroyNow();
        Assert.StartsWith("---", TimerService.GetAllTimerDebugInfo());
        TimerService.UnregisterOwner(_service);
    }

    /// <summary>Runs a quarter of a second for each text, which names what was called.</summary>
    private void AssertCalls(params string[] expected)
    {
        foreach (string calls in expected)
        {
            _world.RunFrame(0.25f);
            // The order matters: the frame moves the engine's clock, this hands the new time to
            // the service, and only then may it tick.
            GameTime.Set(Clock.Time, Clock.FrameTime);
            _service.Tick();
            Assert.Equal(calls, _scripts.Run("local text = calls; calls = ''; return text")!.TrimEnd());
        }
    }

    private static int AddTimer(nint L)
    {
        // Fills missing arguments up with nil, so the five places can be read however many the
        // script passed.
        LuaNativeApi.lua_settop(L, 5);
        // Any given speed, even 0, puts the timer on its own clock; nil leaves it on the frame
        // time.
        bool hasSpeed = !LuaNativeApi.IsNil(L, 5);
        float speed = hasSpeed ? LuaNativeApi.ToFloat(L, 5) : 1f;
        LuaNativeApi.Pop(L, 1);
        LuaReference? argument = LuaNativeApi.IsNil(L, 4) ? null : LuaReference.To(L, 4);
        LuaReference callback = LuaReference.To(L, 3);
        int id = _service.AddTimer(
            LuaNativeApi.ToFloat(L, 1), LuaNativeApi.lua_toboolean(L, 2), callback, argument,
            hasSpeed ? TimerKind.ScaledClock : TimerKind.FrameTime, speed);
        LuaNativeApi.lua_pushinteger(L, id);
        // The number of results on the stack for the script, here the id.
        return 1;
    }

    private static int SetSpeed(nint L)
    {
        _service.SetTimerSpeed(LuaNativeApi.lua_tointeger(L, 1), LuaNativeApi.ToFloat(L, 2));
        return 0;
    }

    private static int Remove(nint L)
    {
        _service.RemoveTimer(LuaNativeApi.lua_tointeger(L, 1));
        return 0;
    }

    private static int Clear(nint L)
    {
        _service.Clear();
        return 0;
    }
}
