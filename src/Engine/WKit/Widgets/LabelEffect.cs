namespace Engine.WKit.Widgets;

/// <summary>What stands behind the letters of a label.</summary>
public enum LabelEffect
{
    None,
    Shadow,
    Outline,
}
