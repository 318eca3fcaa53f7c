namespace Client.Drama.Events;

/// <summary>Holds the drama for a while.</summary>
public sealed class CGLuaEventContinue : CGLuaEvent
{
    /// <summary>For the scripts.</summary>
    public int action;

    /// <summary>Seconds.</summary>
    public float continueTime;

    protected override void OnUpdate()
    {
        if (Elapsed >= continueTime)
            Finish();
    }
}
