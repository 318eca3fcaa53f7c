namespace Engine.UI.Events;

/// <summary>A touch counts as the left button.</summary>
public enum PointerButton
{
    Left,
    Right,
    Middle,
}
