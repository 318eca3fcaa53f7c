namespace Client.UI.Events;

/// <summary>Has a click on its control show a tip.</summary>
[ForScripts]
public sealed class CommonTips : ScriptComponent
{
    /// <summary>What the scripts know the tip by; 0 or less for none.</summary>
    public int tips_id;

    public int GetTipsID() => tips_id;
}
