namespace Engine.UI.Layout;

/// <summary>Lays out its children below each other.</summary>
[ForScripts]
public class VerticalLayoutGroup : HorizontalOrVerticalLayoutGroup
{
    protected override bool IsVertical => true;
}
