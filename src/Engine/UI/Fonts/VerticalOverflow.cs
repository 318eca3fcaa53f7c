namespace Engine.UI.Fonts;

/// <summary>What happens to lines below the end of their area.</summary>
public enum VerticalOverflow
{
    /// <summary>They are left out.</summary>
    Truncate,
    Overflow,
}
