using Engine.Input;
using SDL;

namespace Engine.Device;

/// <summary>The window library's keys as the engine's.</summary>
internal static class KeyTable
{
    private static readonly Dictionary<SDL_Keycode, KeyCode> Special = new()
    {
        [SDL_Keycode.SDLK_KP_PERIOD] = KeyCode.KeypadPeriod,
        [SDL_Keycode.SDLK_KP_DIVIDE] = KeyCode.KeypadDivide,
        [SDL_Keycode.SDLK_KP_MULTIPLY] = KeyCode.KeypadMultiply,
        [SDL_Keycode.SDLK_KP_MINUS] = KeyCode.KeypadMinus,
        [SDL_Keycode.SDLK_KP_PLUS] = KeyCode.KeypadPlus,
        [SDL_Keycode.SDLK_KP_ENTER] = KeyCode.KeypadEnter,
        [SDL_Keycode.SDLK_KP_EQUALS] = KeyCode.KeypadEquals,
        [SDL_Keycode.SDLK_KP_0] = KeyCode.Keypad0,
        [SDL_Keycode.SDLK_UP] = KeyCode.Up,
        [SDL_Keycode.SDLK_DOWN] = KeyCode.Down,
        [SDL_Keycode.SDLK_RIGHT] = KeyCode.Right,
        [SDL_Keycode.SDLK_LEFT] = KeyCode.Left,
        [SDL_Keycode.SDLK_INSERT] = KeyCode.Insert,
        [SDL_Keycode.SDLK_HOME] = KeyCode.Home,
        [SDL_Keycode.SDLK_END] = KeyCode.End,
        [SDL_Keycode.SDLK_PAGEUP] = KeyCode.PageUp,
        [SDL_Keycode.SDLK_PAGEDOWN] = KeyCode.PageDown,
        [SDL_Keycode.SDLK_NUMLOCKCLEAR] = KeyCode.NumLock,
        [SDL_Keycode.SDLK_CAPSLOCK] = KeyCode.CapsLock,
        [SDL_Keycode.SDLK_SCROLLLOCK] = KeyCode.ScrollLock,
        [SDL_Keycode.SDLK_LSHIFT] = KeyCode.LeftShift,
        [SDL_Keycode.SDLK_RSHIFT] = KeyCode.RightShift,
        [SDL_Keycode.SDLK_LCTRL] = KeyCode.LeftControl,
        [SDL_Keycode.SDLK_RCTRL] = KeyCode.RightControl,
        [SDL_Keycode.SDLK_LALT] = KeyCode.LeftAlt,
        [SDL_Keycode.SDLK_RALT] = KeyCode.RightAlt,
        [SDL_Keycode.SDLK_LGUI] = KeyCode.LeftCommand,
        [SDL_Keycode.SDLK_RGUI] = KeyCode.RightCommand,
        [SDL_Keycode.SDLK_PAUSE] = KeyCode.Pause,
        [SDL_Keycode.SDLK_PRINTSCREEN] = KeyCode.Print,
        [SDL_Keycode.SDLK_HELP] = KeyCode.Help,
        [SDL_Keycode.SDLK_APPLICATION] = KeyCode.Menu,
        [SDL_Keycode.SDLK_AC_BACK] = KeyCode.Escape, // a device's own button for "back"
    };

    /// <summary>A key by its letter; those by which one walks by where they lie, as the left hand finds them, wherever their letters are.</summary>
    /// <param name="isTyping">Whether only letters count: shortcuts of text fields go by them.</param>
    public static KeyCode Find(SDL_Keycode key, SDL_Scancode place, bool isTyping)
    {
        bool hasLetter = place is >= SDL_Scancode.SDL_SCANCODE_A and <= SDL_Scancode.SDL_SCANCODE_Z; // on an American keyboard
        KeyCode letter = Find(key), placed = hasLetter ? KeyCode.A + (place - SDL_Scancode.SDL_SCANCODE_A) : KeyCode.None;
        bool isPlaceKnown = place != SDL_Scancode.SDL_SCANCODE_UNKNOWN; // keyboards on a screen have none
        return !isTyping && isPlaceKnown && (IsForWalking(letter) || IsForWalking(placed)) ? placed : letter;
    }

    private static bool IsForWalking(KeyCode key) => key is KeyCode.W or KeyCode.A or KeyCode.S or KeyCode.D;

    private static KeyCode Find(SDL_Keycode key) => key switch
    {
        < (SDL_Keycode)128 => (KeyCode)key, // both number printed characters, Tab, Return and their like by their character codes
        >= SDL_Keycode.SDLK_F1 and <= SDL_Keycode.SDLK_F12 => KeyCode.F1 + (int)(key - SDL_Keycode.SDLK_F1),
        >= SDL_Keycode.SDLK_F13 and <= SDL_Keycode.SDLK_F15 => KeyCode.F13 + (int)(key - SDL_Keycode.SDLK_F13),
        >= SDL_Keycode.SDLK_KP_1 and <= SDL_Keycode.SDLK_KP_9 => KeyCode.Keypad1 + (int)(key - SDL_Keycode.SDLK_KP_1),
        _ => Special.GetValueOrDefault(key),
    };
}
