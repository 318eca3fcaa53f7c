namespace Engine.WKit.Panels;

/// <summary>A component that knows how large the contents of its object are, also while parts of them are switched off.</summary>
public interface IMeasuredContents
{
    /// <summary>In the object's own space; none: the widgets below it are measured as usual.</summary>
    Rect? ContentRect { get; }
}
