namespace Engine.WKit;

/// <summary>Groups the widgets below it, which are drawn together.</summary>
public sealed class WKPanel : ScriptComponent
{
    /// <summary>Panels with higher numbers cover those with lower ones.</summary>
    [Saved]
    public int Depth { get; set; }
}
