using Client.Actors;
using Client.Lua;
using Client.Timers;

namespace Client.Script;

/// <summary>Timers of actors and of the whole game. Intervals are seconds.</summary>
/// <remarks>A timer gives its function one argument, and ends after its first call if it is to run once.</remarks>
public static partial class GameUtil
{
    private const string NoCallback = "AddTimer, cb is wrong";

    /// <summary>Adds a timer of an actor, which ends with it.</summary>
    [ScriptFunction(IsLenient = true)]
    public static int AddTimer(
        nint actor, float interval, bool once, [ArgumentError(NoCallback)] LuaReference callback, LuaReference? argument = null)
        => TimerOwner(actor).AddTimer(interval, once, callback, argument, TimerKind.FrameTime, speed: 1f);

    /// <summary>As <see cref="AddTimer"/>, by a clock that runs at a speed of its own.</summary>
    [ScriptFunction(IsLenient = true)]
    public static int AddSkillTimer(
        nint actor, float interval, bool once, float speed, [ArgumentError(NoCallback)] LuaReference callback, LuaReference? argument = null)
        => TimerOwner(actor).AddTimer(interval, once, callback, argument, TimerKind.ScaledClock, speed);

    [ScriptFunction(IsLenient = true)]
    public static void RemoveTimer(VXObjectComponent actor, int timer) => actor.RemoveTimer(timer);

    /// <summary>Lets a timer wait for its whole interval again.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void ResetTimer(VXObjectComponent actor, int timer) => actor.ResetTimer(timer);

    /// <summary>Sets how fast the clock of a skill's timer runs.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void SetTimerSpeed(nint actor, int timer, float speed) => TimerOwner(actor).SetTimerSpeed(timer, speed);

    /// <summary>Adds a timer that no actor owns.</summary>
    [ScriptFunction(IsLenient = true)]
    public static int AddGlobalTimer(float interval, bool once, [ArgumentError(NoCallback)] LuaReference callback, LuaReference? argument = null)
        => GlobalTimers.Instance.AddTimer(interval, once, callback, argument, late: false);

    /// <summary>As <see cref="AddGlobalTimer"/>, but it runs when everything of the frame has moved.</summary>
    [ScriptFunction(IsLenient = true)]
    public static int AddGlobalLateTimer(float interval, bool once, [ArgumentError(NoCallback)] LuaReference callback, LuaReference? argument = null)
        => GlobalTimers.Instance.AddTimer(interval, once, callback, argument, late: true);

    [ScriptFunction(IsLenient = true)]
    public static void RemoveGlobalTimer(int timer) => GlobalTimers.Instance.RemoveTimer(timer);

    [ScriptFunction(IsLenient = true)]
    public static void ResetGlobalTimer(int timer) => GlobalTimers.Instance.ResetTimer(timer);

    /// <summary>Lists every timer with its owner, and the functions that several of them call.</summary>
    [ScriptFunction]
    public static string GetAllTimerDebugInfo() => TimerService.GetAllTimerDebugInfo();

    [ScriptFunction]
    public static int GetTotalTimerCount() => TimerService.TotalCount;

    private static VXObjectComponent TimerOwner(nint address)
    {
        if (!LuaHelper.TryGetObject(address, out object? found) || found is not GameObject owner || !owner.Exists())
            throw new LuaException($"objptr {address}: a timer needs an actor");
        return owner.GetComponent<VXObjectComponent>() ?? throw new LuaException($"{owner.Name}has no VXObjectComponent");
    }
}
