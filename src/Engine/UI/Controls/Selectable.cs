using System.Collections;
using Engine.Scene.Saving;
using Engine.UI.Elements;
using Engine.UI.Events;

namespace Engine.UI.Controls;

/// <summary>The base of all controls: shows its state, can be selected, and leads on to its neighbours.</summary>
[ForScripts]
public class Selectable : UIComponent, IListed<Selectable>, IPointerDown, IPointerUp, IPointerEnter, IPointerExit, ISelect, IDeselect, IMove
{
    private Graphic? _targetGraphic;
    private ControlState? _shownState;

    /// <summary>Whether the control can be used.</summary>
    [Saved]
    public bool Interactable
    {
        get;
        set
        {
            if (!Fields.Change(ref field, value))
                return;
            if (!value && EventSystem.Current is { } events && IsActiveAndEnabled && events.SelectedObject == GameObject)
                events.Select(null);
            ShowState();
        }
    } = true;

    [Saved]
    public Transition Transition
    {
        get;
        set
        {
            if (field == value)
                return;
            Reset();
            field = value;
            ShowState(instant: true);
        }
    } = Transition.ColorTint;

    [Saved]
    public StateColors Colors
    {
        get;
        set
        {
            field = value;
            ShowState(instant: true);
        }
    } = new();

    [Saved]
    public StateSprites Sprites { get; set; } = new();

    /// <summary>Whether presses select the control, and arrow keys lead to it.</summary>
    [Saved]
    public bool CanBeSelected { get; set; } = true;

    /// <summary>The graphic that shows the state; the one on the same object unless another is set.</summary>
    [Saved]
    public Graphic? TargetGraphic
    {
        get => _targetGraphic.Exists() ? _targetGraphic : _targetGraphic = GetComponent<Graphic>();
        set
        {
            Reset();
            _targetGraphic = value;
            ShowState(instant: true);
        }
    }

    public bool IsPointerInside { get; protected set; }

    public bool IsPointerDown { get; protected set; }

    public bool IsSelected { get; private set; }

    /// <summary>What the control shows, or would show.</summary>
    public ControlState State
        => !Interactable ? ControlState.Disabled
            : IsPointerDown && IsPointerInside ? ControlState.Pressed
            : IsPointerInside || IsSelected ? ControlState.Highlighted
            : ControlState.Normal;

    /// <summary>False while a template is read or a clone is built: nobody may hear of the values that are set meanwhile.</summary>
    protected bool IsInWorld => GameObject.IsInWorld;

    /// <summary>Selects the control.</summary>
    public virtual void Select() => EventSystem.Current?.Select(GameObject);

    public override void OnEnable() => ShowState(instant: true);

    public override void OnDisable()
    {
        IsPointerInside = IsPointerDown = IsSelected = false;
        Reset();
    }

    public override void OnAnimationApplied() => ShowState(instant: true);

    public virtual void OnPointerDown(PointerEventData data)
    {
        if (data.Button != PointerButton.Left)
            return;
        if (Interactable && CanBeSelected)
            EventSystem.Current?.Select(GameObject, data);
        IsPointerDown = true;
        ShowState();
    }

    public virtual void OnPointerUp(PointerEventData data)
    {
        if (data.Button != PointerButton.Left)
            return;
        IsPointerDown = false;
        ShowState();
    }

    public virtual void OnPointerEnter(PointerEventData data)
    {
        IsPointerInside = true;
        ShowState();
    }

    public virtual void OnPointerExit(PointerEventData data)
    {
        IsPointerInside = false;
        ShowState();
    }

    public virtual void OnSelect(BaseEventData data)
    {
        IsSelected = true;
        ShowState();
    }

    public virtual void OnDeselect(BaseEventData data)
    {
        IsSelected = false;
        ShowState();
    }

    public virtual void OnMove(AxisEventData data)
    {
        if (CanBeSelected && FindSelectable(Transform.TransformDirection(new(data.MoveVector, 0f))) is { IsActive: true } next)
            EventSystem.Current?.Select(next.GameObject, data);
    }

    /// <summary>The nearest usable control in a direction of the world; what lies straight ahead counts more than what lies aside.</summary>
    public Selectable? FindSelectable(Vector3 direction)
    {
        direction = direction.Normalized();
        Vector3 start = EdgeTowards(Transform.InverseTransformDirection(direction));
        Selectable? best = null;
        float highest = 0f;
        foreach (Selectable other in World.Active<Selectable>())
        {
            if (other == this || !other.Interactable || !other.CanBeSelected)
                continue;
            Vector3 offset = other.Transform.TransformPoint(new(other.RectTransform.Rect.Center, 0f)) - start;
            float score = Nearness(direction, offset);
            if (score <= highest)
                continue;
            highest = score;
            best = other;
        }
        return best;
    }

    /// <summary>How well something suits as the neighbour in a direction: 0 or less for what lies behind.</summary>
    internal static float Nearness(Vector3 direction, Vector3 offset) => Vector3.Dot(direction, offset) / MathF.Max(offset.LengthSquared(), 1e-6f);

    /// <summary>Brings the looks in line with the state.</summary>
    protected void ShowState(bool instant = false)
    {
        if (!IsActiveAndEnabled)
            return;
        ControlState state = State;
        if (state == _shownState && !instant)
            return;
        _shownState = state;
        ShowState(state, instant);
    }

    /// <summary>Shows one state, whatever the control's own is.</summary>
    protected virtual void ShowState(ControlState state, bool instant)
    {
        switch (Transition)
        {
            case Transition.ColorTint:
                TargetGraphic?.CrossFadeColor(Choose(state, Colors.Normal, Colors.Highlighted, Colors.Pressed, Colors.Disabled), instant ? 0f : Colors.FadeDuration);
                break;
            case Transition.SpriteSwap when TargetGraphic is Image image:
                image.OverrideSprite = Choose(state, null, Sprites.Highlighted, Sprites.Pressed, Sprites.Disabled);
                break;
        }
    }

    /// <summary>Shows the press of a key as if it were one of the pointer.</summary>
    protected void ShowPress() => StartRoutine(Flash());

    private static T Choose<T>(ControlState state, T normal, T highlighted, T pressed, T disabled) => state switch
    {
        ControlState.Highlighted => highlighted,
        ControlState.Pressed => pressed,
        ControlState.Disabled => disabled,
        _ => normal,
    };

    private IEnumerator Flash()
    {
        ShowState(ControlState.Pressed, instant: false);
        for (float end = Clock.UnscaledTime + Colors.FadeDuration; Clock.UnscaledTime < end;)
            yield return null;
        ShowState(State, instant: false);
    }

    /// <summary>The point of the rectangle's edge that lies furthest in a direction of its own space.</summary>
    private Vector3 EdgeTowards(Vector3 direction)
    {
        Rect rect = RectTransform.Rect;
        float longest = MathF.Max(MathF.Abs(direction.X), MathF.Abs(direction.Y));
        Vector2 side = longest > 0f ? new Vector2(direction.X, direction.Y) / longest : Vector2.Zero;
        return Transform.TransformPoint(new(rect.Center + rect.Size * side * 0.5f, 0f));
    }

    /// <summary>Gives the graphic its own looks back.</summary>
    private void Reset()
    {
        _shownState = null;
        if (!_targetGraphic.Exists())
            return;
        if (Transition == Transition.ColorTint)
            _targetGraphic.CrossFadeColor(Color.White, 0f);
        else if (Transition == Transition.SpriteSwap && _targetGraphic is Image image)
            image.OverrideSprite = null;
    }
}
