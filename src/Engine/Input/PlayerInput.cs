namespace Engine.Input;

/// <summary>What <see cref="UserInput"/> shows: the input of one world, made from the events of the devices.</summary>
internal sealed class PlayerInput
{
    /// <summary>Seconds until a key that is held repeats, where that takes longest.</summary>
    private const float LongestRepeatDelay = 1.3f;

    public readonly Switches Keys = new(512);
    public readonly Switches Buttons = new(8);
    public readonly TouchTracker Tracker = new();
    public readonly List<KeyStroke> Strokes = [];
    public readonly List<AccelerationSample> Samples = [];
    public readonly Gyroscope Gyroscope = new();
    public Vector2 ImeCursorPosition;
    public float ImeCursorHeight;
    public ImeMode ImeMode;
    public bool IsTyping, CompensatesSensors = true;

    private readonly Switches _panelButtonStates = new(8);
    private readonly ColliderClicks _clicks = new();
    private Queue<InputEvent> _waiting = [];
    private long? _pointerFinger; // the finger that moves the pointer
    private bool _isTakenByPanel; // for the next frame
    private bool _isPanelOpen;
    private bool _isFieldLeftByKey; // in this frame
    private List<Rect> _panelButtons = [], _nextPanelButtons = []; // where presses are for the immediate interface only
    private float _lastWayOut; // when a key that leads out of a text field was pressed or has repeated
    private string? _takenWord; // some input methods write it as well when they are told to forget it
    private bool _isWordWritten; // what was composed last

    public KeyModifiers Modifiers { get; private set; }

    public Vector2 MousePosition { get; private set; }

    public Vector2 MouseMovement { get; private set; }

    public Vector2 Wheel { get; private set; }

    public string TypedText { get; private set; } = "";

    public string CompositionText { get; private set; } = "";

    /// <summary>Whether the input method has to forget what it composes: it was for a field that was left in this frame.</summary>
    public bool EndsComposition { get; private set; }

    public Vector3 Acceleration { get; private set; } = -Axis.Up;

    /// <summary>Where the pointer is, for the immediate interface: it goes on moving there when the rest of the game sees nothing.</summary>
    public Vector2 PanelPointer { get; private set; }

    public bool PanelButtonWentDown => _panelButtonStates.WentDown(0);

    public bool PanelButtonWentUp => _panelButtonStates.WentUp(0);

    /// <summary>Whether Escape was pressed while a message had the input; the press that opened it doesn't count.</summary>
    public bool PanelEscapeWentDown { get; private set; }

    /// <summary>Whether the left button was pressed or let go in this frame.</summary>
    private bool IsMouseBusy => Tracker.IsBusy(TouchTracker.Mouse) || PanelButtonWentDown || PanelButtonWentUp;

    public void Feed(InputEvent input)
    {
        MainThread.Assert();
        if (input.Kind is InputEventKind.KeyDown or InputEventKind.KeyRepeat && LeadsOutOfField((KeyCode)input.Code))
        {
            // What seems to repeat after a longer pause is pressed anew: an input method had held back the press before, which then
            // arrived behind its end.
            if (input.Kind is InputEventKind.KeyRepeat && Clock.UnscaledTime - _lastWayOut > LongestRepeatDelay)
            {
                _waiting.Enqueue(InputEvent.KeyUp((KeyCode)input.Code));
                input = InputEvent.KeyDown((KeyCode)input.Code);
            }
            _lastWayOut = Clock.UnscaledTime;
        }
        _waiting.Enqueue(input);
    }

    /// <inheritdoc cref="UserInput.ResetAxes"/>
    public void ResetAxes()
    {
        Keys.Reset();
        Buttons.Reset();
        MouseMovement = Wheel = Vector2.Zero;
    }

    /// <inheritdoc cref="UserInput.TakeComposition"/>
    public string TakeComposition()
    {
        string word = CompositionText;
        if (word.Length > 0)
        {
            _waiting = new(_waiting.Where(input => input.Kind is not InputEventKind.Composing)); // more of the same word
            (CompositionText, _takenWord) = ("", word);
        }
        // Not every input method tells what it composes. What it began behind such a key, or behind what still waits, is for the next field.
        EndsComposition |= word.Length > 0
            || !(_isFieldLeftByKey || _waiting.Any(input => input.Kind is InputEventKind.KeyDown or InputEventKind.Composing));
        return word;
    }

    /// <summary>Gives the next frame's input to a message on top of everything. The rest of the game sees everything let go.</summary>
    public void TakeForPanel() => _isTakenByPanel = true;

    /// <summary>Keeps presses on an area of the screen from the rest of the game, in the next frame.</summary>
    public void KeepForPanel(Rect area) => _nextPanelButtons.Add(area);

    /// <summary>Throws away what the game hasn't seen yet, but for where the mouse is: it may not move again before the next click.</summary>
    /// <returns>Whether the player pressed anything.</returns>
    public bool DropWaiting()
    {
        bool isPressed = false;
        while (_waiting.TryDequeue(out InputEvent input))
        {
            isPressed |= input.Kind is InputEventKind.KeyDown or InputEventKind.MouseDown or InputEventKind.TouchBegan;
            if (input.Kind is InputEventKind.MouseMoved)
                Apply(input);
        }
        return isPressed;
    }

    public void BeginFrame()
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
        while (_waiting.TryPeek(out InputEvent input) && !NeedsItsOwnFrame(input))
            Apply(_waiting.Dequeue());
        MouseMovement = MousePosition - mouseBefore;
        if (ComponentClass.AnyHearsPointer)
            _clicks.FollowPointer();
        if (Buttons.WentDown(0) || Buttons.WentUp(0))
            _clicks.Tell(Buttons.WentDown(0), Buttons.WentUp(0));
    }

    private void ForgetFrame()
    {
        Keys.BeginFrame();
        Buttons.BeginFrame();
        _panelButtonStates.BeginFrame();
        PanelEscapeWentDown = false;
        Strokes.Clear();
        Samples.Clear();
        Gyroscope.BeginFrame();
        Wheel = MouseMovement = Vector2.Zero;
        TypedText = "";
        EndsComposition = _isFieldLeftByKey = false;
    }

    /// <remarks>
    /// On a slow machine a whole click or the beginning of a drag may happen within one frame. The game has to see where
    /// it began and then where it ended, so everything from the next movement on waits for the next frame. So does what is typed
    /// behind a click or a key that leads out of a field.
    /// </remarks>
    private bool NeedsItsOwnFrame(InputEvent input) => input.Kind switch
    {
        InputEventKind.MouseMoved => IsMouseBusy,
        InputEventKind.MouseDown or InputEventKind.MouseUp => input.Code == 0 && IsMouseBusy,
        InputEventKind.TouchBegan or InputEventKind.TouchMoved or InputEventKind.TouchEnded or InputEventKind.TouchCancelled
            => Tracker.IsBusy(input.Code),
        InputEventKind.KeyDown or InputEventKind.Composing => IsTyping && (_isFieldLeftByKey || Buttons.WentDown(0)),
        InputEventKind.Typed => IsTyping && _isFieldLeftByKey, // without a key before it, it was begun before the click
        _ => false,
    };

    private void Apply(InputEvent input)
    {
        ApplyToPanel(input);
        if (_isPanelOpen && input.Kind is not (InputEventKind.Accelerated or InputEventKind.Turned or InputEventKind.FocusLost))
            return;
        if (input.Kind is InputEventKind.MouseDown or InputEventKind.TouchBegan && IsOnPanelButton(PanelPointer))
            return;
        switch (input.Kind)
        {
            case InputEventKind.KeyDown:
                _takenWord = null;
                _isFieldLeftByKey |= LeadsOutOfField((KeyCode)input.Code);
                Keys.Press((int)input.Code);
                NoteModifiers();
                Strokes.Add(new KeyStroke((KeyCode)input.Code, Modifiers, ""));
                break;
            case InputEventKind.KeyRepeat when (KeyCode)input.Code is KeyCode.Return or KeyCode.KeypadEnter or KeyCode.Escape:
                break; // these end what is typed, and whoever holds one too long would end what it has just begun
            case InputEventKind.KeyRepeat:
                Strokes.Add(new KeyStroke((KeyCode)input.Code, Modifiers, ""));
                break;
            case InputEventKind.KeyUp:
                Keys.Release((int)input.Code);
                NoteModifiers();
                break;
            case InputEventKind.Typed when input.Text == _takenWord:
                _takenWord = null;
                break;
            case InputEventKind.Typed:
                _isWordWritten = true;
                Type(input.Text!);
                break;
            case InputEventKind.Composing when input.Text!.Length > 0:
                (CompositionText, _takenWord, _isWordWritten) = (input.Text, null, false);
                break;
            case InputEventKind.Composing:
                // Whoever presses Control or Alt has finished a Korean word. But under X11, SDL drops what is written while one is held.
                if (!_isWordWritten && CompositionText.Length > 0 && _waiting.TryPeek(out InputEvent next) && BeginsShortcut(next))
                    Type(CompositionText);
                CompositionText = "";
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

    private static bool LeadsOutOfField(KeyCode key) => key is KeyCode.Tab or KeyCode.Return or KeyCode.KeypadEnter or KeyCode.Escape;

    private static bool BeginsShortcut(InputEvent input) => input.Kind is InputEventKind.KeyDown
        && (KeyCode)input.Code is KeyCode.LeftControl or KeyCode.RightControl or KeyCode.LeftAlt or KeyCode.RightAlt;

    private bool IsOnPanelButton(Vector2 point) => _panelButtons.Exists(button => button.Contains(point));

    private void ApplyToPanel(InputEvent input)
    {
        switch (input.Kind)
        {
            case InputEventKind.MouseMoved or InputEventKind.TouchMoved:
                PanelPointer = input.Position;
                break;
            case InputEventKind.TouchBegan:
                PanelPointer = input.Position;
                _panelButtonStates.Press(0);
                break;
            case InputEventKind.MouseDown when input.Code == 0:
                _panelButtonStates.Press(0);
                break;
            case InputEventKind.MouseUp when input.Code == 0:
            case InputEventKind.TouchEnded or InputEventKind.TouchCancelled or InputEventKind.FocusLost:
                _panelButtonStates.Release(0);
                break;
            case InputEventKind.KeyDown when _isPanelOpen && (KeyCode)input.Code == KeyCode.Escape:
                PanelEscapeWentDown = true;
                break;
        }
    }

    private void Type(string text)
    {
        TypedText += text;
        Strokes.Add(new KeyStroke(KeyCode.None, Modifiers, text));
    }

    private void LetGo()
    {
        Keys.ReleaseAll();
        Buttons.ReleaseAll();
        Tracker.CancelAll();
        _pointerFinger = null;
        NoteModifiers();
        if (CompositionText.Length > 0)
            Type(TakeComposition()); // the field that has the keyboard keeps it
    }

    private void NoteModifiers()
    {
        Modifiers = Held(KeyCode.LeftShift, KeyCode.RightShift, KeyModifiers.Shift)
            | Held(KeyCode.LeftControl, KeyCode.RightControl, KeyModifiers.Control)
            | Held(KeyCode.LeftAlt, KeyCode.RightAlt, KeyModifiers.Alt)
            | Held(KeyCode.LeftCommand, KeyCode.RightCommand, KeyModifiers.Command);

        KeyModifiers Held(KeyCode left, KeyCode right, KeyModifiers modifier)
            => Keys.IsDown((int)left) || Keys.IsDown((int)right) ? modifier : KeyModifiers.None;
    }
}
