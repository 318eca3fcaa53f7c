namespace Engine.UI.Layout;

/// <summary>Can take its rectangle out of the parent's layout.</summary>
public interface ILayoutIgnorer
{
    bool IgnoreLayout { get; }
}
