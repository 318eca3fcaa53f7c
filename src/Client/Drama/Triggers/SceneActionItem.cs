namespace Client.Drama.Triggers;

/// <summary>A trigger with the number that scripts find it by.</summary>
public sealed class SceneActionItem
{
    public int id;
    public SceneActionTrigger? trigger;
}
