namespace Engine.UI.Fonts;

/// <summary>What happens to lines that are wider than their area.</summary>
public enum HorizontalOverflow
{
    Wrap,
    Overflow,
}
