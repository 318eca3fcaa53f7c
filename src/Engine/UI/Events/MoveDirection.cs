/*
 * Names four directions and None; the default value is Left, not None.
 */
namespace Engine.UI.Events;

public enum MoveDirection
{
    Left,
    Up,
    Right,
    Down,
    None,
}
