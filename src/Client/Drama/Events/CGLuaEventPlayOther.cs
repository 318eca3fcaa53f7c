using Client.Lua;

namespace Client.Drama.Events;

/// <summary>Plays events that the scripts find, and waits for them.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class CGLuaEventPlayOther : CGLuaEvent
{
    public string mEventName = "";
    public PlayOtherType mEventType;

    private WEvent[]? _events;

    protected override (string Name, ScriptValue Value)[] Params => [("event", mEventName), ("type", (int)mEventType)];

    /// <summary>Takes the object with the events; without one there is nothing to wait for.</summary>
    [ForScripts]
    public void SetEvent(GameObject? target) => _events = Adopt(target);

    protected override void OnUpdate()
    {
        if (_events is not null && Array.TrueForAll(_events, played => played.IsFinish()))
            Finish();
    }
}
