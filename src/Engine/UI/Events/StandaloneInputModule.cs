using Engine.Input;
using Engine.Scene.Saving;

namespace Engine.UI.Events;

/// <summary>Reads mouse, touch screen and keyboard.</summary>
[ForScripts]
public class StandaloneInputModule : InputModule
{
    /// <summary>How far one notch of the wheel scrolls, in units of a canvas: about two lines of text.</summary>
    private const float WheelStep = 50f;

    private readonly Dictionary<int, Pointer> _fingers = [];
    private Pointer[] _buttons = []; // left, right, middle
    private bool _waitsForMouse; // after a touch the mouse stands where nobody put it
    private int _lastFrame = -1; // that it has read

    /// <summary>Has the module run whatever else is there.</summary>
    [Saved]
    public bool ForceActive { get; set; }

    private EventSystem EventSystem => field ??= GetComponent<EventSystem>()!;

    public override void Process()
    {
        _lastFrame = Clock.FrameCount;
        if (_buttons.Length == 0)
            _buttons = [new(EventSystem, -1, PointerButton.Left), new(EventSystem, -2, PointerButton.Right), new(EventSystem, -3, PointerButton.Middle)];
        ProcessKeys();
        if (!ProcessTouches())
            ProcessMouse();
    }

    public override void Deactivate()
    {
        foreach (Pointer pointer in _buttons.Concat(_fingers.Values))
        {
            pointer.Cancel();
            pointer.Enter(null);
        }
        _fingers.Clear();
    }

    /// <remarks>Whoever asks needn't know what the player presses with: the mouse counts as a finger, and the first finger as the mouse.</remarks>
    public override bool IsPointerOverUI(int pointerId)
    {
        foreach (Touch touch in UserInput.Touches)
        {
            if (pointerId != -1 && touch.FingerId != pointerId)
                continue;
            if (touch.Phase == TouchPhase.Began && _lastFrame != Clock.FrameCount)
                return EventSystem.IsElementAt(touch.Position); // whoever asks has his turn before this module
            pointerId = touch.IsMouse ? -1 : touch.FingerId;
            break;
        }
        Pointer? pointer = pointerId < 0 ? _buttons.ElementAtOrDefault(-1 - pointerId) : _fingers.GetValueOrDefault(pointerId);
        return pointer?.Data.PointerEnter.Exists() == true; // a finger that was lifted in this frame is gone already
    }

    private void ProcessMouse()
    {
        Vector2 position = UserInput.MousePosition;
        if (_waitsForMouse && UserInput.MouseMovement == Vector2.Zero && !UserInput.IsButtonHeld(0))
            return;
        _waitsForMouse = false;
        Pointer left = _buttons[0];
        left.MoveTo(position, UserInput.Wheel * WheelStep);
        left.Enter(left.Data.CurrentRaycast.GameObject);
        left.Scroll();
        for (int button = 0; button < _buttons.Length; button++)
        {
            Pointer pointer = _buttons[button];
            if (button > 0)
                pointer.Follow(left);
            if (UserInput.ButtonWentDown(button))
                pointer.Press();
            pointer.Drag();
            if (UserInput.ButtonWentUp(button))
                pointer.Release();
        }
    }

    /// <returns>Whether a finger is on the screen, so that the mouse only repeats what it does.</returns>
    private bool ProcessTouches()
    {
        bool any = false;
        for (int i = 0; i < UserInput.TouchCount; i++)
        {
            Touch touch = UserInput.GetTouch(i);
            if (touch.IsMouse)
                continue;
            any = _waitsForMouse = true;
            if (!_fingers.TryGetValue(touch.FingerId, out Pointer? pointer))
            {
                _fingers.Add(touch.FingerId, pointer = new(EventSystem, touch.FingerId, PointerButton.Left));
                pointer.MoveTo(touch.Position);
            }
            pointer.MoveTo(touch.Position);
            pointer.Enter(pointer.Data.CurrentRaycast.GameObject);
            if (touch.Phase == TouchPhase.Began)
                pointer.Press();
            pointer.Drag();
            if (touch.Phase == TouchPhase.Ended)
                pointer.Release();
            else if (touch.Phase == TouchPhase.Cancelled)
                pointer.Cancel();
            if (touch.Phase is not (TouchPhase.Ended or TouchPhase.Cancelled))
                continue;
            pointer.Enter(null);
            _fingers.Remove(touch.FingerId);
        }
        return any;
    }

    private void ProcessKeys()
    {
        if (EventSystem.SelectedObject is not { } selected)
            return;
        BaseEventData data = new(EventSystem);
        EventRouter.Send<IUpdateSelected, BaseEventData>(selected, data, static (handler, data) => handler.OnUpdateSelected(data));
        if (data.IsUsed || !EventSystem.SendsNavigation)
            return;
        foreach (KeyStroke stroke in UserInput.KeyStrokes)
        {
            Vector2 move = stroke.Key switch
            {
                KeyCode.Left => new(-1f, 0f),
                KeyCode.Right => new(1f, 0f),
                KeyCode.Up => new(0f, 1f),
                KeyCode.Down => new(0f, -1f),
                _ => Vector2.Zero,
            };
            if (move == Vector2.Zero)
                continue;
            AxisEventData axis = new(EventSystem) { MoveVector = move };
            EventRouter.Send<IMove, AxisEventData>(EventSystem.SelectedObject, axis, static (handler, data) => handler.OnMove(data));
        }
        if (UserInput.NamedButtonWentDown("Submit"))
            EventRouter.Send<ISubmit, BaseEventData>(EventSystem.SelectedObject, data, static (handler, data) => handler.OnSubmit(data));
        if (UserInput.NamedButtonWentDown("Cancel"))
            EventRouter.Send<ICancel, BaseEventData>(EventSystem.SelectedObject, data, static (handler, data) => handler.OnCancel(data));
    }
}
