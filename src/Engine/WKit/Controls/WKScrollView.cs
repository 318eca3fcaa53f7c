using Engine.Collisions;
using Engine.Scene.Saving;
using Engine.UI.Controls;
using Engine.UI.Events;
using Engine.WKit.Panels;
using Engine.WKit.Widgets;

namespace Engine.WKit.Controls;

/// <summary>Lets the player move the contents of the panel on its object: by drags, also of controls inside, by the wheel and by bars.</summary>
[ForScripts]
[Requires(typeof(WKPanel))]
[Requires(typeof(BoxCollider))]
public sealed class WKScrollView : ScriptComponent, IBeginDrag, IDrag, IEndDrag, IScroll
{
    /// <summary>Of the speed that is left after a second of gliding.</summary>
    private const float Glide = 0.135f;

    /// <summary>Beyond its end the contents follow the pointer by this share.</summary>
    private const float Give = 0.4f;

    private const float SpringStrength = 13f;

    /// <summary>Nobody misses a strip as narrow as this.</summary>
    private const float Unseen = 0.5f;

    /// <summary>Slower contents stand still, in units a second.</summary>
    private const float SlowestGlide = 10f;

    private BoxCollider? _collider;
    private int? _pointer; // that drags the contents: of two fingers the last one
    private bool _isSettingBars;
    private bool _isLoose; // since a drag ended, until the contents have come to rest
    private Vector2 _speed; // units a second
    private Vector4 _shownRegion; // of the panel, as the bars show it
    private int _shownContents;

    [Saved]
    public ScrollAxes Movement { get; set; } = ScrollAxes.Vertical;

    /// <summary>Whether the contents come back when they leave a part of the panel empty.</summary>
    [Saved]
    public bool RestrictWithinPanel { get; set; } = true;

    /// <summary>The point of the contents that lies on that of the panel after a reset.</summary>
    [Saved]
    public WKPivot ContentPivot { get; set; }

    [Saved]
    public WKScrollBar? HorizontalBar { get => field.IfExists(); set => TakeBar(ref field, value); }

    [Saved]
    public WKScrollBar? VerticalBar { get => field.IfExists(); set => TakeBar(ref field, value); }

    public WKPanel Panel => field = CurrentOf(field);

    /// <summary>The box around all widgets, in the panel's own space.</summary>
    private Rect Contents
    {
        get
        {
            Bounds box = WKTools.RelativeBounds(Transform, Transform);
            return new(box.Min.AsVector2(), box.Size.AsVector2());
        }
    }

    public override void OnEnable()
    {
        HorizontalBar?.Changed.AddListener(FollowBars);
        VerticalBar?.Changed.AddListener(FollowBars);
    }

    public override void OnDisable()
    {
        HorizontalBar?.Changed.RemoveListener(FollowBars);
        VerticalBar?.Changed.RemoveListener(FollowBars);
        Stop();
    }

    public override void OnStart() => ResetPosition();

    /// <summary>Brings the contents to where they begin, as <see cref="ContentPivot"/> says.</summary>
    public void ResetPosition()
    {
        Stop();
        Rect seen = Panel.ClearRect, contents = Contents;
        Vector2 pivot = ContentPivot.ToFraction();
        Move(seen.Min + seen.Size * pivot - contents.Min - contents.Size * pivot);
        UpdateScrollbars();
    }

    /// <summary>Brings the bars in line with the contents.</summary>
    /// <param name="recalculate">Whether the contents may have a new size; else only their place counts.</param>
    public void UpdateScrollbars(bool recalculate = true)
    {
        Rect seen = Panel.ClearRect, contents = Contents;
        Vector2 hidden = contents.Size - seen.Size;
        _isSettingBars = true;
        SetBar(HorizontalBar, hidden.X, seen.Width, seen.XMin - contents.XMin, recalculate);
        SetBar(VerticalBar, hidden.Y, seen.Height, contents.YMax - seen.YMax, recalculate);
        _isSettingBars = false;
        (_shownRegion, _shownContents) = (Panel.ClipRegion, Panel.ContentsVersion);
    }

    /// <summary>Brings something of the contents into sight; what is larger than the panel shows its left or upper edge.</summary>
    /// <param name="strength">See <see cref="WKSpringPanel.Strength"/>.</param>
    public void ScrollIntoView(Transform target, float strength)
    {
        Bounds box = WKTools.RelativeBounds(Transform, target, BoundsScope.ActiveSelf);
        Rect seen = Panel.ClearRect;
        Vector2 displacement = new(
            box.Min.X < seen.XMin || box.Size.X > seen.Width ? seen.XMin - box.Min.X : MathF.Min(seen.XMax - box.Max.X, 0f),
            box.Max.Y > seen.YMax || box.Size.Y > seen.Height ? seen.YMax - box.Max.Y : MathF.Max(seen.YMin - box.Min.Y, 0f));
        Stop();
        SpringBy(Allowed(displacement), strength);
    }

    public void OnBeginDrag(PointerEventData data)
    {
        if (data.Button != PointerButton.Left || !IsActiveAndEnabled)
            return;
        Stop();
        _pointer = data.PointerId;
    }

    public void OnDrag(PointerEventData data)
    {
        if (_pointer != data.PointerId || !Panel.TryGetLocalPoint(data.Position, data.PressCamera, out Vector2 now)
            || !Panel.TryGetLocalPoint(data.Position - data.Delta, data.PressCamera, out Vector2 before))
            return;
        Vector2 displacement = Allowed(now - before), back = DisplacementBack();
        if (back.X * displacement.X < 0f)
            displacement.X *= Give;
        if (back.Y * displacement.Y < 0f)
            displacement.Y *= Give;
        Move(displacement);
        if (Clock.UnscaledFrameTime > 0f)
            _speed = Vector2.Lerp(_speed, displacement / Clock.UnscaledFrameTime, 0.5f);
    }

    public void OnEndDrag(PointerEventData data)
    {
        if (_pointer != data.PointerId)
            return;
        _isLoose = true;
        _pointer = null;
    }

    public void OnScroll(PointerEventData data)
    {
        if (!IsActiveAndEnabled)
            return;
        Stop();
        float turn = data.ScrollDelta.Y != 0f ? data.ScrollDelta.Y : data.ScrollDelta.X;
        Move(Allowed(Movement == ScrollAxes.Horizontal ? new(turn, 0f) : new(0f, -turn)));
        if (RestrictWithinPanel)
            Move(DisplacementBack());
    }

    public override void OnLateFrame()
    {
        if (_pointer is not null)
            _speed *= MathF.Pow(0.01f, Clock.UnscaledFrameTime); // a pointer that waits before it lets go throws nothing
        else if (_isLoose)
            GlideOn();
        if (RestrictWithinPanel && Panel.ContentsVersion != _shownContents && Contents is { Width: > 0f } contents && !contents.Overlaps(Panel.LocalRect))
            Move(DisplacementBack()); // most of them have gone, and the rest is out of sight
        if (Panel.ClipRegion != _shownRegion || Panel.ContentsVersion != _shownContents)
            UpdateScrollbars();
        Rect seen = Panel.LocalRect;
        _collider = CurrentOf(_collider);
        (Vector3 center, Vector3 size) = (new(seen.Center, 0f), new(seen.Size, 0f));
        if (_collider.Center == center && _collider.Size == size)
            return;
        _collider.Center = center; // catches what the pointer does between the controls
        _collider.Size = size;
    }

    /// <summary>What takes over from a component that has been destroyed; the last one stays whole until this view goes with it.</summary>
    private T CurrentOf<T>(T? part) where T : Component => part.Exists() ? part : GetComponent<T>() ?? part!;

    private static bool StartsAtTop(WKScrollBar bar) => bar.Direction is SlideDirection.TopToBottom or SlideDirection.LeftToRight;

    private static void SetBar(WKScrollBar? bar, float hidden, float seen, float passed, bool recalculate)
    {
        if (bar is null)
            return;
        if (recalculate)
            bar.Size = hidden > 0f ? seen / (seen + hidden) : 1f;
        float fraction = hidden > 0f ? passed / hidden : 0f;
        bar.Value = StartsAtTop(bar) ? fraction : 1f - fraction;
    }

    private void Stop()
    {
        _pointer = null;
        _isLoose = false;
        _speed = Vector2.Zero;
        GetComponent<WKSpringPanel>()?.Enabled = false;
    }

    private void GlideOn()
    {
        Move(_speed * Clock.UnscaledFrameTime);
        _speed *= MathF.Pow(Glide, Clock.UnscaledFrameTime);
        Vector2 back = RestrictWithinPanel ? DisplacementBack() : Vector2.Zero;
        _isLoose = back == Vector2.Zero && _speed.Length() > SlowestGlide;
        if (back != Vector2.Zero)
            SpringBy(back, SpringStrength);
    }

    private void SpringBy(Vector2 displacement, float strength)
        => WKSpringPanel.Begin(GameObject, Transform.LocalPosition + new Vector3(displacement, 0f) * Transform.LocalScale, strength);

    /// <summary>Moves the contents by a way in the panel's own space.</summary>
    private void Move(Vector2 displacement) => Panel.Scroll(new Vector3(displacement, 0f) * Transform.LocalScale);

    /// <summary>What is left of a way along the axes on which the contents can move. What is wholly seen stays where it is.</summary>
    private Vector2 Allowed(Vector2 displacement)
    {
        Rect seen = Panel.ClearRect, contents = Contents;
        bool sticksOutX = contents.XMin < seen.XMin - Unseen || contents.XMax > seen.XMax + Unseen;
        bool sticksOutY = contents.YMin < seen.YMin - Unseen || contents.YMax > seen.YMax + Unseen;
        return new(
            Movement != ScrollAxes.Vertical && (sticksOutX || !RestrictWithinPanel) ? displacement.X : 0f,
            Movement != ScrollAxes.Horizontal && (sticksOutY || !RestrictWithinPanel) ? displacement.Y : 0f);
    }

    /// <summary>How far the contents have to move so that they fill the panel again.</summary>
    private Vector2 DisplacementBack() => Allowed(Panel.DisplacementInto(Contents));

    private void TakeBar(ref WKScrollBar? field, WKScrollBar? bar)
    {
        field.IfExists()?.Changed.RemoveListener(FollowBars);
        field = bar;
        if (!IsActiveAndEnabled)
            return;
        bar?.Changed.AddListener(FollowBars);
        _shownContents = -1; // the next frame brings it in line
    }

    private void FollowBars()
    {
        if (_isSettingBars)
            return;
        Stop();
        Rect seen = Panel.ClearRect, contents = Contents;
        Vector2 hidden = Vector2.Max(contents.Size - seen.Size, Vector2.Zero), displacement = Vector2.Zero;
        if (HorizontalBar is { } across)
            displacement.X = seen.XMin - contents.XMin - (StartsAtTop(across) ? across.Value : 1f - across.Value) * hidden.X;
        if (VerticalBar is { } up)
            displacement.Y = seen.YMax - contents.YMax + (StartsAtTop(up) ? up.Value : 1f - up.Value) * hidden.Y;
        Move(Allowed(displacement));
    }
}
