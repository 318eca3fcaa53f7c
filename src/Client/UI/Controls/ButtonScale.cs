using Engine.Tweens;
using Engine.UI.Events;

namespace Client.UI.Controls;

/// <summary>Lets a button swell a little while it is pressed.</summary>
[ForScripts]
public sealed class ButtonScale : ScriptComponent, IPointerDown, IPointerUp, IPointerEnter, IPointerExit
{
    private Tween? _tween;

    [Saved]
    private Vector3 _defaultScale;

    [Saved]
    private bool _isScaled; // until it is back at its own scale: the copy of a pressed button isn't pressed

    /// <summary>What is scaled; the object itself when none is set.</summary>
    public Transform? tweenTarget;

    /// <summary>Kept for the panels that set it: a pointer that only hovers changes nothing.</summary>
    public Vector3 hover = new(1.1f);

    public Vector3 pressed = new(1.05f);

    /// <summary>Seconds of each change.</summary>
    public float duration = 0.2f;

    /// <summary>Kept like <see cref="hover"/>.</summary>
    public bool pressToHover;

    public override void OnCreate()
    {
        tweenTarget = tweenTarget.IfExists() ?? Transform;
        if (_isScaled)
            Reset();
        else
            _defaultScale = tweenTarget.LocalScale;
    }

    public override void OnDisable() => Reset();

    public void SetDefaultScale(Vector3 scale) => _defaultScale = scale;

    public void OnPress()
    {
        if (Enabled)
            ScaleTo(pressed);
    }

    public void OnPointerDown(PointerEventData data) => OnPress();

    public void OnPointerUp(PointerEventData data)
    {
        if (!Enabled)
        {
            Reset();
            return;
        }
        ScaleTo(_defaultScale);
        _tween?.Completed = () => _isScaled = false;
    }

    public void OnPointerEnter(PointerEventData data) { }

    public void OnPointerExit(PointerEventData data) => OnPointerUp(data);

    private void ScaleTo(Vector3 scale)
    {
        _isScaled = true;
        _tween?.Kill();
        _tween = tweenTarget.Exists() ? Tween.Scale(tweenTarget, scale, duration) : null;
    }

    private void Reset()
    {
        _isScaled = false;
        _tween?.Kill();
        tweenTarget.IfExists()?.LocalScale = _defaultScale;
    }
}
