using Engine.Scene.Saving;
using Engine.UI.Controls;
using Engine.UI.Elements;
using Engine.UI.Events;
using Engine.WKit.Events;
using Engine.WKit.Widgets;

namespace Engine.WKit.Controls;

/// <summary>Shows how far something is.</summary>
[ForScripts]
public class WKProgressBar : ScriptComponent
{
    private Rect? _ownArea; // the place of a foreground without a background, at its full size
    private Rect _shownArea; // as it was set last

    /// <summary>The bar whose <see cref="Changed"/> is running.</summary>
    public static WKProgressBar? Current => Sender<WKProgressBar>.Current;

    /// <summary>0 to 1.</summary>
    [Saved]
    public float Value
    {
        get;
        set
        {
            if (!Fields.Change(ref field, Scalar.Clamp01(value)))
                return;
            RefreshNow();
            if (IsActiveAndEnabled)
                Sender<WKProgressBar>.Raise(this, Changed.Invoke);
        }
    }

    /// <summary>Grows with the value: filled sprites in part, others in their size.</summary>
    [Saved]
    public WKWidget? Foreground { get => field.IfExists(); set; }

    /// <summary>The whole way; without it the foreground's own size is.</summary>
    [Saved]
    public WKWidget? Background { get => field.IfExists(); set; }

    [Saved]
    public SlideDirection Direction { get; set; }

    [Saved]
    public UIEvent Changed { get; set; } = new();

    /// <summary>The part of the way that the foreground covers.</summary>
    private protected virtual (float From, float To) Covered => (0f, Value);

    private protected int SlideAxis => Direction is SlideDirection.LeftToRight or SlideDirection.RightToLeft ? 0 : 1;

    private protected bool IsReversed => Direction is SlideDirection.RightToLeft or SlideDirection.TopToBottom;

    public override void OnStart() => RefreshNow();

    /// <summary>Brings the widgets in line with the value and with each other.</summary>
    public virtual void RefreshNow()
    {
        if (Foreground is not { } foreground)
            return;
        if (foreground is WKBasicSprite { Type: ImageType.Filled } sprite)
        {
            sprite.FillAmount = Value;
            return;
        }
        Rect area = FindArea(foreground);
        (float from, float to) = IsReversed ? (1f - Covered.To, 1f - Covered.From) : Covered;
        Vector2 min = area.Min, max = area.Max;
        (min[SlideAxis], max[SlideAxis]) = (area.Min[SlideAxis] + area.Size[SlideAxis] * from, area.Min[SlideAxis] + area.Size[SlideAxis] * to);
        foreground.SetRect(min.X, min.Y, max.X - min.X, max.Y - min.Y);
        _shownArea = foreground.OuterRect;
    }

    /// <summary>The whole way in the space of the foreground's parent.</summary>
    private Rect FindArea(WKWidget foreground)
    {
        if (Background is { } background && background != foreground)
        {
            Matrix4x4 toParent = background.Transform.LocalToWorld * (foreground.Transform.Parent?.WorldToLocal ?? Matrix4x4.Identity);
            return background.LocalRect.Transform(toParent);
        }
        if (_ownArea is not { } area || foreground.OuterRect != _shownArea) // somebody else has set it since
            _ownArea = area = foreground.OuterRect;
        return area;
    }
}
