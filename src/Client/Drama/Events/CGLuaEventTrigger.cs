namespace Client.Drama.Events;

/// <summary>Asks the scripts each frame, until they say that it is over.</summary>
public abstract class CGLuaEventTrigger : CGLuaEvent
{
    protected override void OnUpdate() => Tell("DramaEvent_Update");
}
