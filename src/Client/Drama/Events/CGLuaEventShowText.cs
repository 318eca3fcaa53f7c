namespace Client.Drama.Events;

/// <summary>Shows a text.</summary>
public sealed class CGLuaEventShowText : CGLuaEvent
{
    public int resourceID;

    /// <summary>Seconds; used up while it runs. At or below 0 the scripts say when it ends.</summary>
    public float time = 3f;

    protected override void OnUpdate()
    {
        if (time > 0f)
            CountDown(ref time);
    }

    /// <remarks>The text goes now; the scripts hear the same once more when the drama is released.</remarks>
    protected override void OnEnd() => Tell("DramaEvent_Release");
}
