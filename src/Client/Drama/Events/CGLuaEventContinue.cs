namespace Client.Drama.Events;

/// <summary>Holds the drama for a while.</summary>
public sealed class CGLuaEventContinue : CGLuaEvent
{
    /// <summary>For the scripts.</summary>
    public int action;

    /// <summary>Seconds.</summary>
    public float continueTime;

    private float _elapsed;

    protected override void OnUpdate()
    {
        _elapsed += Clock.FrameTime;
        if (_elapsed >= continueTime)
            Finish();
    }
}
