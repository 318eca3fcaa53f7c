using Engine.Scene.Saving;
using Engine.UI.Events;

namespace Engine.UI.Controls;

/// <summary>The base of controls that set a number by a handle on a track.</summary>
[ForScripts]
public abstract class SlideControl : Selectable, IDrag, IPotentialDrag
{
    private Vector2 _grabOffset; // from the handle's centre to where the pointer holds it

    /// <summary>What the pointer drags; its parent is the track.</summary>
    [Saved]
    public RectTransform? HandleRect { get => field.IfExists(); set => Set(ref field, value); }

    [Saved]
    public SlideDirection Direction { get; set => Set(ref field, value); }

    [Saved]
    public UIEvent<float> OnValueChanged { get; set; } = new();

    protected int SlideAxis => Direction is SlideDirection.LeftToRight or SlideDirection.RightToLeft ? 0 : 1;

    protected bool IsReversed => Direction is SlideDirection.RightToLeft or SlideDirection.TopToBottom;

    /// <summary>What lies on the track and shows the value.</summary>
    protected virtual RectTransform? Marker => HandleRect;

    public override void OnEnable()
    {
        base.OnEnable();
        ShowValue();
    }

    /// <summary>A press beside the handle brings the handle there.</summary>
    public override void OnPointerDown(PointerEventData data)
    {
        if (!CanDrag(data))
            return;
        base.OnPointerDown(data);
        _grabOffset = Vector2.Zero;
        if (HandleRect is { } handle && handle.ContainsScreenPoint(data.Position, data.PressCamera))
        {
            if (handle.TryGetLocalPoint(data.Position, data.PressCamera, out Vector2 local))
                _grabOffset = local - handle.Rect.Center;
        }
        else
            Follow(data);
    }

    public virtual void OnDrag(PointerEventData data)
    {
        if (CanDrag(data))
            Follow(data);
    }

    public virtual void OnInitializePotentialDrag(PointerEventData data) => data.UseDragThreshold = false;

    /// <summary>Arrow keys along the track change the value, the others lead to the neighbours.</summary>
    public override void OnMove(AxisEventData data)
    {
        float along = SlideAxis == 0 ? data.MoveVector.X : data.MoveVector.Y;
        if (along == 0f || !IsActive || !Interactable)
            base.OnMove(data);
        else
            Step(IsReversed ? -along : along);
    }

    /// <summary>Takes the value for a place of the handle's centre.</summary>
    /// <param name="fraction">0 where the values begin, 1 where they end.</param>
    protected abstract void SetFraction(float fraction);

    /// <summary>Changes the value by a small step, up (1) or down (-1).</summary>
    protected abstract void Step(float direction);

    /// <summary>Brings the looks in line with the value.</summary>
    protected abstract void ShowValue();

    /// <summary>Changes how the control looks.</summary>
    protected void Set<T>(ref T field, T value)
    {
        field = value;
        ShowValue();
    }

    /// <summary>Stretches a part from one place of the track to another; across it the part fills the track.</summary>
    protected void Stretch(RectTransform part, float from, float to)
    {
        Vector2 min = Vector2.Zero, max = Vector2.One;
        (min[SlideAxis], max[SlideAxis]) = IsReversed ? (1f - to, 1f - from) : (from, to);
        part.AnchorMin = min;
        part.AnchorMax = max;
    }

    private bool CanDrag(PointerEventData data) => IsActive && Interactable && data.Button == PointerButton.Left;

    private void Follow(PointerEventData data)
    {
        if (Marker?.Parent is not RectTransform track || track.Rect.Size[SlideAxis] <= 0f
            || !track.TryGetLocalPoint(data.Position, data.PressCamera, out Vector2 local))
            return;
        float fraction = (local - _grabOffset - track.Rect.Min)[SlideAxis] / track.Rect.Size[SlideAxis];
        SetFraction(IsReversed ? 1f - fraction : fraction);
    }
}
