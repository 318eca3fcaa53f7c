namespace Engine.UI.Layout;

public enum GridConstraint
{
    /// <summary>As many columns as fit.</summary>
    Flexible,
    FixedColumnCount,
    /// <summary>The cells fill one column after the other, not one row after the other.</summary>
    FixedRowCount,
}
