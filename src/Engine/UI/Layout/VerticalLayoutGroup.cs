namespace Engine.UI.Layout;

/// <summary>Lays out its children below each other.</summary>
[ForScripts]
public class VerticalLayoutGroup : HorizontalOrVerticalLayoutGroup
{
    public override void CalculateLayoutInputHorizontal()
    {
        base.CalculateLayoutInputHorizontal();
        CalculateAlongAxis(0, isVertical: true);
    }

    public override void CalculateLayoutInputVertical() => CalculateAlongAxis(1, isVertical: true);

    public override void SetLayoutHorizontal() => PlaceAlongAxis(0, isVertical: true);

    public override void SetLayoutVertical() => PlaceAlongAxis(1, isVertical: true);
}
