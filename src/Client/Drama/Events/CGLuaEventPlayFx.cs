using Client.Lua;

namespace Client.Drama.Events;

/// <summary>Shows an effect.</summary>
public sealed class CGLuaEventPlayFx : CGLuaEvent
{
    public string id = "";
    public int resourceID;

    /// <summary>Seconds; used up while it runs. At or below 0 the scripts say when it ends.</summary>
    public float duration = -1f;

    protected override (string Name, ScriptValue Value)[] Params => [("id", id), ("resourceID", resourceID), ("time", duration)];

    protected override void OnUpdate()
    {
        if (duration > 0f)
            CountDown(ref duration);
    }
}
