using System.Text;
using Client.Core;
using Client.Lua;

namespace Client.Timers;

/// <remarks>Lists who keeps which timers, for people who look for one that was never removed.</remarks>
public sealed partial class TimerService
{
    /// <summary>The timers of all services.</summary>
    public static int TotalCount => World.Current.System<TimerServices>().TotalCount;

    public static void RegisterOwner(TimerService service, GameObject owner) => service._all.Owners[service] = owner;

    public static void UnregisterOwner(TimerService service) => service._all.Owners.Remove(service);

    /// <summary>A line for each timer below the path of its owner, then the functions that several timers call.</summary>
    public static string GetAllTimerDebugInfo()
    {
        StringBuilder text = new();
        Dictionary<string, int> callbacks = [];
        foreach ((TimerService service, GameObject owner) in World.Current.System<TimerServices>().Owners)
        {
            if (!owner.Exists())
                continue;
            text.Append($"{HierarchyText.GetPath(owner)}: \n");
            foreach (TimerRecord timer in service._timers.Where(static timer => !timer.isRemoved))
            {
                string callback = LuaStateHolder.state!.GetFunctionInfo(timer.callback.Ref);
                callbacks[callback] = callbacks.GetValueOrDefault(callback) + 1;
                text.Append($"  id: {timer.id}, ttl: {timer.interval}, end_time: {timer.endTime}, once: {timer.once}, cb: {callback}\n");
            }
        }
        text.Append("------------------------------\n-- duplicated callbacks: \n");
        foreach ((string callback, int count) in callbacks.Where(pair => pair.Value > 1))
            text.Append($"  {callback} = {count}\n");
        return text.ToString();
    }
}
