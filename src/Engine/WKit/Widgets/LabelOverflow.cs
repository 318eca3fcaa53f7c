namespace Engine.WKit.Widgets;

/// <summary>What happens when a text and its label have different sizes.</summary>
public enum LabelOverflow
{
    /// <summary>Lines break at the width, and those below the label are left out.</summary>
    Clamp,

    /// <summary>The letters get smaller until all fit in.</summary>
    Shrink,

    /// <summary>The label is as wide and as high as its text.</summary>
    ResizeFreely,

    /// <summary>Lines break at the width, and the label is as high as all of them.</summary>
    ResizeHeight,
}
