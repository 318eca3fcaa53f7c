/*
 * Builds a lookup from the saved list when it is created, so later changes to the list don't reach
 * GetTrigger, which gives null for an unknown number.
 */
namespace Client.Drama.Triggers;

/// <summary>The triggers of a scene, by number.</summary>
[ForScripts]
public sealed class SceneActionGroup : ScriptComponent
{
    private readonly Dictionary<int, SceneActionTrigger> _triggers = [];

    [Saved] internal SceneActionItem?[] _triggerList = [];

    public override void OnCreate()
    {
        HashSet<SceneActionTrigger> seen = [];
        foreach (SceneActionItem? item in _triggerList)
        {
            if (item?.trigger is not { } trigger)
                continue;
            // The first entry wins: a trigger listed under 1 and then 2 is found only by 1.
            if (!seen.Add(trigger))
                Log.Error("触发器重复！", this);
            else if (!_triggers.TryAdd(item.id, trigger))
                Log.Error("触发器id重复！", this);
        }
    }

    public SceneActionTrigger? GetTrigger(int id) => _triggers.GetValueOrDefault(id);
}
