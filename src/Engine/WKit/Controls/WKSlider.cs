using Engine.Scene.Saving;
using Engine.UI.Events;
using Engine.WKit.Events;
using Engine.WKit.Widgets;

namespace Engine.WKit.Controls;

/// <summary>A bar that the player sets, by pointer or by the arrow keys.</summary>
[ForScripts]
[Requires(typeof(WKListener))]
public class WKSlider : WKProgressBar, IPointerDown, IPotentialDrag, IDrag, IMove
{
    private const float KeyStep = 0.1f;

    /// <summary>Stands at the value.</summary>
    [Saved]
    public Transform? Thumb { get => field.IfExists(); set; }

    /// <summary>The widget whose length is the way of the pointer.</summary>
    private protected WKWidget? Track => Background ?? GetComponent<WKWidget>() ?? Foreground;

    public void OnPointerDown(PointerEventData data)
    {
        if (FindFraction(data) is { } fraction)
            Press(fraction);
    }

    public void OnInitializePotentialDrag(PointerEventData data) => data.UseDragThreshold = false;

    public void OnDrag(PointerEventData data)
    {
        if (FindFraction(data) is { } fraction)
            Drag(fraction);
    }

    /// <summary>Arrow keys along the track change the value, the others lead to the neighbours.</summary>
    public void OnMove(AxisEventData data)
    {
        float change = data.MoveVector[SlideAxis];
        if (change == 0f)
            GetComponent<WKListener>()!.SelectNext(data);
        else
            Value += (IsReversed ? -change : change) * KeyStep;
    }

    public override void RefreshNow()
    {
        base.RefreshNow();
        if (Thumb is not { } thumb || Track is not { } track)
            return;
        Vector2 fractions = new(0.5f);
        fractions[SlideAxis] = IsReversed ? 1f - Value : Value;
        Vector3 point = track.Transform.TransformPoint(new(track.LocalRect.Min + track.LocalRect.Size * fractions, 0f));
        thumb.Position = point with { Z = thumb.Position.Z };
    }

    /// <summary>The pointer went down at a place of the track: 0 where the values begin, 1 where they end.</summary>
    private protected virtual void Press(float fraction) => Value = fraction;

    /// <summary>The pointer was dragged to a place of the track.</summary>
    private protected virtual void Drag(float fraction) => Value = fraction;

    private float? FindFraction(PointerEventData data)
    {
        if (data.Button != PointerButton.Left || !IsActiveAndEnabled || Track is not { } track
            || !track.TryGetLocalPoint(data.Position, data.PressCamera, out Vector2 local) || track.LocalRect.Size[SlideAxis] <= 0f)
            return null;
        float fraction = (local - track.LocalRect.Min)[SlideAxis] / track.LocalRect.Size[SlideAxis];
        return IsReversed ? 1f - fraction : fraction;
    }
}
