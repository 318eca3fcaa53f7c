using Client.Lua;

namespace Client.Drama.Events;

/// <summary>Holds the drama for a while.</summary>
public sealed class CGLuaEventContinue : CGLuaEvent
{
    /// <summary>For the scripts.</summary>
    public int action;

    /// <summary>Seconds.</summary>
    public float continueTime;

    private float _elapsed;

    protected override (string Name, ScriptValue Value)[] Params => [("action", action), ("continueTime", continueTime)];

    protected override void OnUpdate()
    {
        _elapsed += Clock.FrameTime;
        if (_elapsed >= continueTime)
            Finish();
    }
}
