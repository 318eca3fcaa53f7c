namespace Engine.WKit.Layouts;

/// <summary>A layout that others may ask to be done again, whatever its kind.</summary>
[ForScripts]
public abstract class UILayout : WKContainer
{
    /// <summary>Set it to have everything laid out later in the frame.</summary>
    public abstract bool repositionNow { set; }
}
