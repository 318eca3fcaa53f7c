namespace Engine.UI.Layout;

public enum FitMode
{
    /// <summary>The size stays as it is.</summary>
    Unconstrained,
    MinSize,
    PreferredSize,
}
