namespace Engine.UI.Events;

/// <summary>Follows one pointer and sends what it does: enter, exit, press, click, drag, drop and scroll.</summary>
internal sealed class Pointer(EventSystem eventSystem, int id, PointerButton button)
{
    /// <summary>Presses that follow each other faster than this, in seconds, count as one series of clicks.</summary>
    private const float ClickPause = 0.3f;

    /// <summary>How many pixels a pressed pointer moves before that is a drag.</summary>
    private const float DragThreshold = 10f;

    private static readonly List<RaycastResult> Results = [];

    private GameObject? _clickTarget; // who would take the click, as found when the pointer went down

    public PointerEventData Data { get; } = new(eventSystem) { PointerId = id, Button = button };

    /// <summary>Moves the pointer and looks what lies under it.</summary>
    public void MoveTo(Vector2 position, Vector2 wheel = default)
    {
        Data.Reset();
        Data.Delta = position - Data.Position;
        Data.Position = position;
        Data.ScrollDelta = wheel;
        eventSystem.RaycastAll(Data, Results);
        Data.CurrentRaycast = Results.Count > 0 ? Results[0] : default;
        Results.Clear();
    }

    /// <summary>Goes where another button of the same mouse has gone.</summary>
    public void Follow(Pointer other)
    {
        Data.Reset();
        Data.Delta = other.Data.Delta;
        Data.Position = other.Data.Position;
        Data.CurrentRaycast = other.Data.CurrentRaycast;
        Data.PointerEnter = other.Data.PointerEnter;
    }

    public void Press()
    {
        GameObject? target = Data.CurrentRaycast.GameObject;
        Data.IsEligibleForClick = true;
        Data.IsDragging = false;
        Data.UseDragThreshold = true;
        Data.PressPosition = Data.Position;
        Data.PressRaycast = Data.CurrentRaycast;
        if (EventRouter.FindHandler<ISelect>(target) != eventSystem.SelectedObject)
            eventSystem.Select(null, Data);

        _clickTarget = EventRouter.FindHandler<IPointerClick>(target);
        GameObject? pressed = EventRouter.FindHandler<IPointerDown>(target) ?? _clickTarget;
        float time = Clock.UnscaledTime;
        Data.ClickCount = pressed == Data.LastPress && time - Data.ClickTime < ClickPause ? Data.ClickCount + 1 : 1;
        Data.ClickTime = time;
        Data.PointerPress = Data.LastPress = pressed;
        Data.PointerDrag = EventRouter.FindHandler<IDrag>(target);
        EventRouter.Send<IPointerDown, PointerEventData>(pressed, Data, static (handler, data) => handler.OnPointerDown(data));
        EventRouter.Send<IPotentialDrag, PointerEventData>(Data.PointerDrag, Data, static (handler, data) => handler.OnInitializePotentialDrag(data));
    }

    public void Drag()
    {
        if (!Data.IsPointerMoving || !Data.PointerDrag.Exists())
            return;
        if (!Data.IsDragging)
        {
            if (Data.UseDragThreshold && Vector2.Distance(Data.PressPosition, Data.Position) < DragThreshold)
                return;
            Data.IsDragging = true;
            EventRouter.Send<IBeginDrag, PointerEventData>(Data.PointerDrag, Data, static (handler, data) => handler.OnBeginDrag(data));
        }
        if (Data.PointerPress != Data.PointerDrag) // the press belongs to the drag now
            EndPress();
        EventRouter.Send<IDrag, PointerEventData>(Data.PointerDrag, Data, static (handler, data) => handler.OnDrag(data));
    }

    public void Release()
    {
        GameObject? target = Data.CurrentRaycast.GameObject;
        bool isClick = Data.IsEligibleForClick && _clickTarget.Exists() && EventRouter.FindHandler<IPointerClick>(target) == _clickTarget;
        EventRouter.Send<IPointerUp, PointerEventData>(Data.PointerPress, Data, static (handler, data) => handler.OnPointerUp(data));
        if (isClick)
            EventRouter.Send<IPointerClick, PointerEventData>(_clickTarget, Data, static (handler, data) => handler.OnPointerClick(data));
        else if (Data is { IsDragging: true, PointerDrag: not null })
            EventRouter.SendUp<IDrop, PointerEventData>(target, Data, static (handler, data) => handler.OnDrop(data));
        EndDrag();
        Data.PointerPress = _clickTarget = null;
        Data.IsEligibleForClick = false;
    }

    /// <summary>Ends press and drag without a click or drop.</summary>
    public void Cancel()
    {
        EndPress();
        EndDrag();
    }

    public void Scroll()
    {
        if (Data.ScrollDelta != Vector2.Zero)
            EventRouter.SendUp<IScroll, PointerEventData>(Data.CurrentRaycast.GameObject, Data, static (handler, data) => handler.OnScroll(data));
    }

    /// <summary>Tells all objects the pointer came out of or into, from the innermost up to the first that it is inside of before and after.</summary>
    /// <param name="target">What the pointer is over; none when it has left everything.</param>
    public void Enter(GameObject? target)
    {
        if (target == Data.PointerEnter && (target is null || target.Exists()))
            return;
        for (int i = 0; i < Data.Hovered.Count; i++)
        {
            GameObject left = Data.Hovered[i];
            if (target.Exists() && left.Exists() && target.Transform.IsChildOf(left.Transform))
                continue;
            Data.Hovered.RemoveAt(i--);
            EventRouter.Send<IPointerExit, PointerEventData>(left, Data, static (handler, data) => handler.OnPointerExit(data));
        }
        Data.PointerEnter = target;
        if (!target.Exists())
            return;
        int index = 0;
        for (Transform? node = target.Transform; node is not null && !Data.Hovered.Contains(node.GameObject); node = node.Parent)
        {
            Data.Hovered.Insert(index++, node.GameObject);
            EventRouter.Send<IPointerEnter, PointerEventData>(node.GameObject, Data, static (handler, data) => handler.OnPointerEnter(data));
        }
    }

    private void EndPress()
    {
        EventRouter.Send<IPointerUp, PointerEventData>(Data.PointerPress, Data, static (handler, data) => handler.OnPointerUp(data));
        Data.PointerPress = _clickTarget = null;
        Data.IsEligibleForClick = false;
    }

    private void EndDrag()
    {
        if (Data.IsDragging)
            EventRouter.Send<IEndDrag, PointerEventData>(Data.PointerDrag, Data, static (handler, data) => handler.OnEndDrag(data));
        Data.IsDragging = false;
        Data.PointerDrag = null;
    }
}
