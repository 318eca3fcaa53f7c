using System.Runtime.InteropServices;
using Engine.Input;
using SDL;

namespace Engine.Device;

public sealed unsafe partial class GameWindow
{
    private const SDL_Keycode ShakeKey = SDL_Keycode.SDLK_F9;

    private readonly KeyCode[] _pressed = new KeyCode[(int)SDL_Scancode.SDL_SCANCODE_COUNT]; // as what each key went down: its letter may change meanwhile
    private (Vector2 Foot, float Height) _imeCursor; // as the input method knows it

    /// <summary>Hands everything that happened since the last call to the game.</summary>
    public void PumpEvents()
    {
        UpdateTextInput();
        SDL_Event happened;
        while (SDL3.SDL_PollEvent(&happened))
        {
            if (happened.type == (uint)SDL_EventType.SDL_EVENT_KEY_DOWN && happened.key.key == ShakeKey && !happened.key.repeat)
                UserInput.ShakeDevice();
            else if (Translate(happened) is { } input)
                UserInput.Feed(input);
            else
                Note((SDL_EventType)happened.type);
        }
    }

    private InputEvent? Translate(in SDL_Event happened) => (SDL_EventType)happened.type switch
    {
        SDL_EventType.SDL_EVENT_KEY_DOWN => InputEvent.KeyDown(Press(happened.key), happened.key.repeat),
        SDL_EventType.SDL_EVENT_KEY_UP => InputEvent.KeyUp(_pressed[(int)happened.key.scancode]),
        SDL_EventType.SDL_EVENT_TEXT_INPUT => InputEvent.Typed(ReadText(happened.text.text)),
        SDL_EventType.SDL_EVENT_TEXT_EDITING => InputEvent.Composing(ReadText(happened.edit.text)),
        SDL_EventType.SDL_EVENT_MOUSE_MOTION => InputEvent.MouseMoved(ToPixels(happened.motion.x, happened.motion.y)),
        SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN => InputEvent.MouseDown(ToButton(happened.button.Button)),
        SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP => InputEvent.MouseUp(ToButton(happened.button.Button)),
        SDL_EventType.SDL_EVENT_MOUSE_WHEEL => InputEvent.WheelTurned(new Vector2(happened.wheel.x, happened.wheel.y)),
        SDL_EventType.SDL_EVENT_FINGER_DOWN => InputEvent.TouchBegan((long)happened.tfinger.fingerID, ToPixels(happened.tfinger)),
        SDL_EventType.SDL_EVENT_FINGER_MOTION => InputEvent.TouchMoved((long)happened.tfinger.fingerID, ToPixels(happened.tfinger)),
        SDL_EventType.SDL_EVENT_FINGER_UP => InputEvent.TouchEnded((long)happened.tfinger.fingerID),
        SDL_EventType.SDL_EVENT_FINGER_CANCELED => InputEvent.TouchCancelled((long)happened.tfinger.fingerID),
        _ => null,
    };

    private KeyCode Press(in SDL_KeyboardEvent happened)
    {
        KeyCode key = KeyTable.Find(happened.key, happened.scancode, UserInput.IsTyping);
        if (!happened.repeat)
            _pressed[(int)happened.scancode] = key;
        return key;
    }

    private void Note(SDL_EventType kind)
    {
        switch (kind)
        {
            case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                IsClosing = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                NoteSize();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST or SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                IsLeft = true;
                UserInput.Feed(InputEvent.FocusLost());
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED or SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
                IsLeft = false;
                break;
            case SDL_EventType.SDL_EVENT_JOYSTICK_ADDED or SDL_EventType.SDL_EVENT_JOYSTICK_REMOVED:
                JoystickNames = ReadJoystickNames();
                break;
        }
    }

    /// <summary>Lets input methods compose text only where text is wanted: they would swallow the keys that move the player.</summary>
    /// <remarks>
    /// While the player is elsewhere, SDL has halted it by itself, and goes on before the first key when he comes back. To begin it
    /// meanwhile would take the input method from the program where he is.
    /// </remarks>
    private void UpdateTextInput()
    {
        if (IsLeft)
            return;
        bool isWanted = UserInput.ImeMode is ImeMode.On || UserInput.IsTyping;
        if (SDL3.SDL_TextInputActive(_window) && (!isWanted || UserInput.EndsComposition))
            Sdl.Try(SDL3.SDL_StopTextInput(_window));
        if (isWanted && !SDL3.SDL_TextInputActive(_window))
            Sdl.Try(SDL3.SDL_StartTextInput(_window));
        (Vector2 foot, float height) = (UserInput.ImeCursorPosition, UserInput.ImeCursorHeight);
        if (!isWanted || _imeCursor == (foot, height))
            return;
        _imeCursor = (foot, height);
        float density = SDL3.SDL_GetWindowPixelDensity(_window);
        SDL_Rect area = new()
        {
            x = (int)(foot.X / density),
            y = (int)((Screen.Height - foot.Y - height) / density),
            w = 1,
            h = Math.Max((int)(height / density), 1),
        };
        Sdl.Try(SDL3.SDL_SetTextInputArea(_window, &area, 0));
    }

    private Vector2 ToPixels(float x, float y)
    {
        float density = SDL3.SDL_GetWindowPixelDensity(_window);
        return new(x * density, Screen.Height - 1 - y * density);
    }

    /// <remarks>A touch screen gives parts of the window from 0 to 1.</remarks>
    private static Vector2 ToPixels(in SDL_TouchFingerEvent finger)
        => new(finger.x * Screen.Width, (1f - finger.y) * Screen.Height);

    private static int ToButton(SDLButton button) => button switch
    {
        SDLButton.SDL_BUTTON_LEFT => 0,
        SDLButton.SDL_BUTTON_RIGHT => 1,
        SDLButton.SDL_BUTTON_MIDDLE => 2,
        _ => (int)button - 1,
    };

    private static string ReadText(byte* text) => Marshal.PtrToStringUTF8((nint)text) ?? "";
}
