namespace Engine.UI.Controls;

/// <summary>Where the arrow keys lead from a control.</summary>
public enum NavigationMode
{
    None,

    /// <summary>To the nearest control in the direction.</summary>
    Automatic,

    /// <summary>To the controls that are named for each direction.</summary>
    Explicit,
}
