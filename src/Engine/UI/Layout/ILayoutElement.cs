namespace Engine.UI.Layout;

/// <summary>Says how much room it needs. A negative size is no opinion.</summary>
public interface ILayoutElement
{
    float MinWidth { get; }

    float PreferredWidth { get; }

    /// <summary>The share of the room that is left over, in proportion to the others.</summary>
    float FlexibleWidth { get; }

    float MinHeight { get; }

    float PreferredHeight { get; }

    float FlexibleHeight { get; }

    /// <summary>Of several on one object the highest counts.</summary>
    int LayoutPriority { get; }

    /// <summary>Works out the widths; those of the children are known.</summary>
    void CalculateLayoutInputHorizontal();

    /// <summary>Works out the heights; all widths have been set.</summary>
    void CalculateLayoutInputVertical();
}
