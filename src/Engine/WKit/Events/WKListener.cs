using System.Collections;
using Engine.Collisions;
using Engine.Input;
using Engine.UI.Controls;
using Engine.UI.Events;
using Engine.WKit.Controls;
using Engine.WKit.Panels;

namespace Engine.WKit.Events;

/// <summary>Tells what the pointer and the keys do to a control, which is any object with a box collider.</summary>
/// <remarks>
/// <para>The event camera gives one to each control that is touched. All callbacks begin with the control's object.</para>
/// <para>
/// The object's components hear of it by name, where they have such a public method: OnClick, OnPress(bool), OnHover(bool)
/// and OnDrag(Vector2).
/// </para>
/// </remarks>
[ForScripts]
public sealed class WKListener : ScriptComponent, IListed<WKListener>, IPointerDown, IPointerUp, IPointerClick, IPointerEnter, IPointerExit,
    IBeginDrag, IDrag, IEndDrag, ISelect, IUpdateSelected, ISubmit, IMove
{
    /// <summary>Seconds until a press counts as a long one.</summary>
    private const float LongPressTime = 0.5f;

    /// <summary>See <see cref="WKSpringPanel.Strength"/>.</summary>
    private const float ScrollStrength = 13f;

    private Routine? _longPress;
    private bool _isLongPress;
    private IDrag? _outerDrag; // the scroll view around the control, while it is dragged with it
    private PointerEventData? _dragging; // the pointer that does it
    private GameObject? _draggedOver;

    public event Action<GameObject>? Click;

    public event Action<GameObject>? DoubleClick;

    public event Action<GameObject, bool>? Press;

    /// <summary>True once the control has been held for a while, false when it is let go after that.</summary>
    public event Action<GameObject, bool>? LongPress;

    /// <summary>A key was typed while the control was selected, which a press does.</summary>
    public event Action<GameObject, KeyCode>? Key;

    public event Action<GameObject>? DragStart;

    /// <summary>Brings the movement since the last call, in pixels.</summary>
    public event Action<GameObject, Vector2>? Drag;

    /// <summary>Another control, which comes along, was dragged over this one.</summary>
    public event Action<GameObject, GameObject>? DragOver;

    /// <summary>Another control, which comes along, was dragged away from this one or dropped on it.</summary>
    public event Action<GameObject, GameObject>? DragOut;

    public event Action<GameObject>? DragEnd;

    public bool IsPressed { get; private set; }

    public bool IsHighlighted { get; private set; }

    public override void OnDisable()
    {
        if (IsPressed)
            SetPressed(false);
        if (_outerDrag is Component { IsActiveAndEnabled: true } outer) // a list that loses the row under the finger goes on with it
            _dragging!.PointerDrag = outer.GameObject;
        _outerDrag = null;
        foreach ((int pointer, WKListener listener) in WKitSystem.Current.Hovered)
        {
            if (listener == this)
                SetHovered(pointer, null);
        }
    }

    public void OnPointerDown(PointerEventData data)
    {
        if (!Concerns(data))
            return;
        data.EventSystem?.Select(GameObject, data);
        SetPressed(true);
        if (IsPressed) // a handler may have switched the control off
            _longPress = StartRoutine(WaitForLongPress());
    }

    public void OnPointerUp(PointerEventData data)
    {
        if (Concerns(data) && IsPressed)
            SetPressed(false);
    }

    public void OnPointerClick(PointerEventData data)
    {
        if (!Concerns(data) || data.IsDragging)
            return;
        SendClick();
        if (data.ClickCount % 2 == 0)
            DoubleClick?.Invoke(GameObject);
    }

    /// <summary>The enter key clicks the selected control.</summary>
    public void OnSubmit(BaseEventData data) => SendClick();

    /// <summary>The arrow keys select the next control, unless another component here has a use for them.</summary>
    public void OnMove(AxisEventData data)
    {
        if (GameObject.GetComponents<IMove>().Length == 1)
            SelectNext(data);
    }

    /// <summary>Selects the nearest control in the direction of an arrow key.</summary>
    internal void SelectNext(AxisEventData data)
    {
        Vector3 direction = new(data.MoveVector, 0f);
        WKListener? best = null;
        float highest = 0f;
        foreach (WKListener other in World.Active<WKListener>())
        {
            float score = other.GameObject.Layer == GameObject.Layer && !other.LiesBehind(Transform.Position) ? Selectable.Nearness(direction, other.Transform.Position - Transform.Position) : 0f;
            if (other != this && score > highest)
                (best, highest) = (other, score);
        }
        if (best is null)
            return;
        data.EventSystem?.Select(best.GameObject, data);
        if (best.GetComponentInParent<WKScrollView>() is { } view && view.GameObject != best.GameObject)
            view.ScrollIntoView(best.Transform, ScrollStrength);
    }

    public void OnPointerEnter(PointerEventData data)
    {
        if (data.PointerEnter == GameObject) // else it is over another control below this one
            SetHovered(data.PointerId, this);
    }

    public void OnPointerExit(PointerEventData data)
    {
        if (WKitSystem.Current.Hovered.GetValueOrDefault(data.PointerId) != this)
            return;
        // Coming out of a control that lies below another one leads back to that one, which hears nothing of it by itself.
        GameObject? next = data.CurrentRaycast.GameObject;
        bool comesBack = next.Exists() && next != GameObject && Transform.IsChildOf(next.Transform);
        SetHovered(data.PointerId, comesBack ? next!.GetComponent<WKListener>() : null);
    }

    public void OnBeginDrag(PointerEventData data)
    {
        if (!Concerns(data))
            return;
        _longPress?.Stop();
        (_outerDrag, _dragging) = (FindOuterDrag(), data);
        (_outerDrag as IBeginDrag)?.OnBeginDrag(data);
        DragStart?.Invoke(GameObject);
    }

    public void OnDrag(PointerEventData data)
    {
        if (!Concerns(data))
            return;
        _outerDrag?.OnDrag(data);
        Drag?.Invoke(GameObject, data.Delta);
        GameObject.SendMessage(nameof(OnDrag), data.Delta);
        GameObject? over = data.CurrentRaycast.GameObject;
        SetDraggedOver(over == GameObject ? null : over);
    }

    public void OnEndDrag(PointerEventData data)
    {
        if (!Concerns(data))
            return;
        SetDraggedOver(null);
        (_outerDrag as IEndDrag)?.OnEndDrag(data);
        _outerDrag = null;
        DragEnd?.Invoke(GameObject);
    }

    /// <summary>Makes the control one that can be selected.</summary>
    public void OnSelect(BaseEventData data) { }

    public void OnUpdateSelected(BaseEventData data)
    {
        foreach (KeyStroke stroke in UserInput.KeyStrokes)
        {
            if (stroke.Key != KeyCode.None)
                Key?.Invoke(GameObject, stroke.Key);
        }
    }

    /// <summary>Whether an event comes from a finger or the left mouse button.</summary>
    private static bool Concerns(PointerEventData data)
    {
        WKitSystem.Current.LastTouchPosition = data.Position;
        return data.Button == PointerButton.Left;
    }

    private static void SetHovered(int pointer, WKListener? listener)
    {
        Dictionary<int, WKListener> hovered = WKitSystem.Current.Hovered;
        WKListener? old = hovered.GetValueOrDefault(pointer);
        if (old == listener)
            return;
        hovered.Remove(pointer);
        old.IfExists()?.SetHighlighted(false);
        if (!listener.Exists())
            return;
        hovered[pointer] = listener;
        listener.SetHighlighted(true);
    }

    private void SetHighlighted(bool isHighlighted)
    {
        IsHighlighted = isHighlighted;
        GameObject.SendMessage("OnHover", isHighlighted);
    }

    private void SetPressed(bool isPressed)
    {
        IsPressed = isPressed;
        _longPress?.Stop();
        Press?.Invoke(GameObject, isPressed);
        GameObject.SendMessage("OnPress", isPressed);
        if (isPressed || !_isLongPress)
            return;
        _isLongPress = false;
        LongPress?.Invoke(GameObject, false);
    }

    private IEnumerator WaitForLongPress()
    {
        float end = Clock.UnscaledTime + LongPressTime;
        while (Clock.UnscaledTime < end)
            yield return null;
        _isLongPress = true;
        LongPress?.Invoke(GameObject, true);
    }

    private void SendClick()
    {
        Click?.Invoke(GameObject);
        GameObject.SendMessage("OnClick");
    }

    /// <summary>Whether the control is so large that another one stands on it, as on a panel's back; keys don't lead there.</summary>
    private bool LiesBehind(Vector3 position)
        => GetComponent<Collider>() is { } area && area.Bounds is var bounds && bounds.Contains(position with { Z = bounds.Center.Z });

    /// <summary>The scroll view or the like around the control, which is dragged with it unless the control is made for drags.</summary>
    private IDrag? FindOuterDrag()
    {
        for (Transform? node = Transform; node is not null; node = node.Parent)
        {
            foreach (Component component in node.GameObject.Components)
            {
                if (component is IDrag outer and not WKListener && component.IsActiveAndEnabled)
                    return node == Transform ? null : outer;
            }
        }
        return null;
    }

    private void SetDraggedOver(GameObject? other)
    {
        if (other == _draggedOver)
            return;
        GameObject? old = _draggedOver;
        _draggedOver = other;
        if (old.Exists() && old.GetComponent<WKListener>() is { } left)
            left.DragOut?.Invoke(old, GameObject);
        if (other.Exists() && other.GetComponent<WKListener>() is { } entered)
            entered.DragOver?.Invoke(other, GameObject);
    }
}
