namespace Engine.UI.Controls;

/// <summary>What happens at the ends of a scroll view.</summary>
public enum ScrollMovement
{
    /// <summary>Nothing: the content may be moved out of sight.</summary>
    Free,

    /// <summary>The content gives way like rubber and springs back.</summary>
    Elastic,

    /// <summary>The content stops.</summary>
    Clamped,
}
