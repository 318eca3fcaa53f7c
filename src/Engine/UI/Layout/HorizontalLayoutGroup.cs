namespace Engine.UI.Layout;

/// <summary>Lays out its children side by side.</summary>
[ForScripts]
public class HorizontalLayoutGroup : HorizontalOrVerticalLayoutGroup
{
    protected override bool IsVertical => false;
}
