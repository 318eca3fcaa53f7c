namespace Engine.UI.Controls;

/// <summary>Where the arrow keys lead from a control.</summary>
[ForScripts]
public sealed class Navigation
{
    public NavigationMode Mode = NavigationMode.Automatic;
    public Selectable? Left;
    public Selectable? Right;
    public Selectable? Up;
    public Selectable? Down;
}
