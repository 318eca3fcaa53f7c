namespace Engine.Input;

public static partial class UserInput
{
    private static readonly Queue<InputEvent> Waiting = [];
    private static readonly Switches PanelButtons = new(8);
    private static long? _pointerFinger; // the finger that moves the pointer
    private static bool _isTakenByPanel; // for the next frame
    private static bool _isPanelOpen;
    private static List<Rect> _panelButtons = [], _nextPanelButtons = []; // where presses are for the immediate interface only

    /// <summary>Takes note of something the player did; the game sees it from the next frame on.</summary>
    public static void Feed(InputEvent input)
    {
        MainThread.Assert();
        Waiting.Enqueue(input);
    }

    /// <summary>Stands in for a shake of the device where there is no sensor: a quarter of a second to and fro, then at rest.</summary>
    public static void ShakeDevice()
    {
        for (int i = 0; i < 12; i++)
        {
            Feed(InputEvent.Accelerated(new Vector3(i % 2 == 0 ? 2f : -2f, -1f, 0f)));
            Feed(InputEvent.Turned(new Vector3(1f, i % 3 == 0 ? -3f : 3f, 0f)));
        }
        Feed(InputEvent.Accelerated(-Axis.Up));
        Feed(InputEvent.Turned(Vector3.Zero));
    }

    /// <summary>Where the pointer is, for the immediate interface: it goes on moving there when the rest of the game sees nothing.</summary>
    internal static Vector2 PanelPointer { get; private set; }

    internal static bool PanelButtonWentDown => PanelButtons.WentDown(0);

    internal static bool PanelButtonWentUp => PanelButtons.WentUp(0);

    /// <summary>Whether Escape was pressed while a message had the input; the press that opened it doesn't count.</summary>
    internal static bool PanelEscapeWentDown { get; private set; }

    /// <summary>Whether the left button was pressed or let go in this frame.</summary>
    private static bool IsMouseBusy => Tracker.IsBusy(TouchTracker.Mouse) || PanelButtonWentDown || PanelButtonWentUp;

    /// <summary>Gives the next frame's input to a message on top of everything. The rest of the game sees everything let go.</summary>
    internal static void TakeForPanel() => _isTakenByPanel = true;

    /// <summary>Keeps presses on an area of the screen from the rest of the game, in the next frame.</summary>
    internal static void KeepForPanel(Rect area) => _nextPanelButtons.Add(area);

    /// <summary>Throws away what the game hasn't seen yet.</summary>
    /// <returns>Whether the player pressed anything.</returns>
    internal static bool DropWaiting()
    {
        bool isPressed = false;
        while (Waiting.TryDequeue(out InputEvent input))
            isPressed |= input.Kind is InputEventKind.KeyDown or InputEventKind.MouseDown or InputEventKind.TouchBegan;
        return isPressed;
    }

    internal static void Reset()
    {
        Waiting.Clear();
        Tracker.Reset();
        ResetAxes();
        ForgetFrame();
        _pointerFinger = null;
        PanelButtons.Reset();
        _panelButtons.Clear();
        _nextPanelButtons.Clear();
        _isPanelOpen = _isTakenByPanel = false;
        Modifiers = KeyModifiers.None;
        MousePosition = PanelPointer = Vector2.Zero;
        CompositionText = "";
        Acceleration = -Axis.Up;
        Gyroscope.Reset();
        IsTyping = false;
    }

    internal static void BeginFrame()
    {
        ForgetFrame();
        Tracker.BeginFrame(Clock.UnscaledFrameTime);
        if (_isTakenByPanel && !_isPanelOpen)
            LetGo();
        else if (_isPanelOpen && !_isTakenByPanel)
            MousePosition = PanelPointer;
        (_isPanelOpen, _isTakenByPanel) = (_isTakenByPanel, false);
        (_panelButtons, _nextPanelButtons) = (_nextPanelButtons, _panelButtons);
        _nextPanelButtons.Clear();
        Vector2 mouseBefore = MousePosition;
        while (Waiting.TryPeek(out InputEvent input) && !NeedsItsOwnFrame(input))
            Apply(Waiting.Dequeue());
        MouseMovement = MousePosition - mouseBefore;
        if (ComponentClass.AnyHearsPointer)
            ColliderClicks.FollowPointer();
        if (ButtonWentDown(0) || ButtonWentUp(0))
            ColliderClicks.Tell(ButtonWentDown(0), ButtonWentUp(0));
    }

    private static void ForgetFrame()
    {
        Keys.BeginFrame();
        Buttons.BeginFrame();
        PanelButtons.BeginFrame();
        PanelEscapeWentDown = false;
        Strokes.Clear();
        Samples.Clear();
        Gyroscope.BeginFrame();
        Wheel = MouseMovement = Vector2.Zero;
        TypedText = "";
    }

    /// <remarks>
    /// On a slow machine a whole click or the beginning of a drag may happen within one frame. The game has to see where
    /// it began and then where it ended, so everything from the next movement on waits for the next frame.
    /// </remarks>
    private static bool NeedsItsOwnFrame(InputEvent input) => input.Kind switch
    {
        InputEventKind.MouseMoved => IsMouseBusy,
        InputEventKind.MouseDown or InputEventKind.MouseUp => input.Code == 0 && IsMouseBusy,
        InputEventKind.TouchBegan or InputEventKind.TouchMoved or InputEventKind.TouchEnded or InputEventKind.TouchCancelled
            => Tracker.IsBusy(input.Code),
        _ => false,
    };

    private static void Apply(InputEvent input)
    {
        ApplyToPanel(input);
        if (_isPanelOpen && input.Kind is not (InputEventKind.Accelerated or InputEventKind.Turned or InputEventKind.FocusLost))
            return;
        if (input.Kind is InputEventKind.MouseDown or InputEventKind.TouchBegan && IsOnPanelButton(PanelPointer))
            return;
        switch (input.Kind)
        {
            case InputEventKind.KeyDown:
                Keys.Press((int)input.Code);
                NoteModifiers();
                Strokes.Add(new KeyStroke((KeyCode)input.Code, Modifiers, ""));
                break;
            case InputEventKind.KeyRepeat:
                Strokes.Add(new KeyStroke((KeyCode)input.Code, Modifiers, ""));
                break;
            case InputEventKind.KeyUp:
                Keys.Release((int)input.Code);
                NoteModifiers();
                break;
            case InputEventKind.Typed:
                TypedText += input.Text;
                Strokes.Add(new KeyStroke(KeyCode.None, Modifiers, input.Text!));
                break;
            case InputEventKind.Composing:
                CompositionText = input.Text!;
                break;
            case InputEventKind.MouseMoved:
                MousePosition = input.Position;
                Tracker.Move(TouchTracker.Mouse, MousePosition);
                break;
            case InputEventKind.MouseDown:
                Buttons.Press((int)input.Code);
                if (input.Code == 0)
                    Tracker.Begin(TouchTracker.Mouse, MousePosition, Clock.UnscaledTime);
                break;
            case InputEventKind.MouseUp:
                Buttons.Release((int)input.Code);
                if (input.Code == 0)
                    Tracker.End(TouchTracker.Mouse, TouchPhase.Ended);
                break;
            case InputEventKind.WheelTurned:
                Wheel += input.Position;
                break;
            case InputEventKind.TouchBegan:
                Tracker.Begin(input.Code, input.Position, Clock.UnscaledTime);
                if (_pointerFinger is null)
                {
                    _pointerFinger = input.Code;
                    MousePosition = input.Position;
                    Buttons.Press(0);
                }
                break;
            case InputEventKind.TouchMoved:
                Tracker.Move(input.Code, input.Position);
                if (_pointerFinger == input.Code)
                    MousePosition = input.Position;
                break;
            case InputEventKind.TouchEnded or InputEventKind.TouchCancelled:
                Tracker.End(input.Code, input.Kind is InputEventKind.TouchEnded ? TouchPhase.Ended : TouchPhase.Cancelled);
                if (_pointerFinger == input.Code)
                {
                    _pointerFinger = null;
                    Buttons.Release(0);
                }
                break;
            case InputEventKind.Accelerated:
                Acceleration = input.Value;
                Samples.Add(new AccelerationSample(input.Value, input.Code / 1000f));
                break;
            case InputEventKind.Turned:
                Gyroscope.Read(input.Value, input.Code / 1000f);
                break;
            case InputEventKind.FocusLost:
                LetGo();
                break;
        }
    }

    private static bool IsOnPanelButton(Vector2 point)
    {
        foreach (Rect button in _panelButtons)
        {
            if (button.Contains(point))
                return true;
        }
        return false;
    }

    private static void ApplyToPanel(InputEvent input)
    {
        switch (input.Kind)
        {
            case InputEventKind.MouseMoved or InputEventKind.TouchMoved:
                PanelPointer = input.Position;
                break;
            case InputEventKind.TouchBegan:
                PanelPointer = input.Position;
                PanelButtons.Press(0);
                break;
            case InputEventKind.MouseDown when input.Code == 0:
                PanelButtons.Press(0);
                break;
            case InputEventKind.MouseUp when input.Code == 0:
            case InputEventKind.TouchEnded or InputEventKind.TouchCancelled or InputEventKind.FocusLost:
                PanelButtons.Release(0);
                break;
            case InputEventKind.KeyDown when _isPanelOpen && (KeyCode)input.Code == KeyCode.Escape:
                PanelEscapeWentDown = true;
                break;
        }
    }

    private static void LetGo()
    {
        Keys.ReleaseAll();
        Buttons.ReleaseAll();
        Tracker.CancelAll();
        _pointerFinger = null;
        CompositionText = "";
        NoteModifiers();
    }

    private static void NoteModifiers()
    {
        Modifiers = Held(KeyCode.LeftShift, KeyCode.RightShift, KeyModifiers.Shift)
            | Held(KeyCode.LeftControl, KeyCode.RightControl, KeyModifiers.Control)
            | Held(KeyCode.LeftAlt, KeyCode.RightAlt, KeyModifiers.Alt)
            | Held(KeyCode.LeftCommand, KeyCode.RightCommand, KeyModifiers.Command);

        static KeyModifiers Held(KeyCode left, KeyCode right, KeyModifiers modifier)
            => Keys.IsDown((int)left) || Keys.IsDown((int)right) ? modifier : KeyModifiers.None;
    }
}
