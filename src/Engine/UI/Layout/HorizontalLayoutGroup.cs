namespace Engine.UI.Layout;

/// <summary>Lays out its children side by side.</summary>
[ForScripts]
public class HorizontalLayoutGroup : HorizontalOrVerticalLayoutGroup
{
    public override void CalculateLayoutInputHorizontal()
    {
        base.CalculateLayoutInputHorizontal();
        CalculateAlongAxis(0, isVertical: false);
    }

    public override void CalculateLayoutInputVertical() => CalculateAlongAxis(1, isVertical: false);

    public override void SetLayoutHorizontal() => PlaceAlongAxis(0, isVertical: false);

    public override void SetLayoutVertical() => PlaceAlongAxis(1, isVertical: false);
}
