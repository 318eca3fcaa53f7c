/*
 * Chooses whether a toggle's mark changes at once or fades.
 */
namespace Engine.UI.Controls;

public enum ToggleTransition
{
    None,
    Fade,
}
