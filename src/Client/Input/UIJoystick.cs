using System.Collections;
using Client.Lua;
using Engine.Collisions;
using Engine.WKit.Events;
using Engine.WKit.Tweens;
using Engine.WKit.Widgets;

namespace Client.Input;

/// <summary>A stick made of toolkit widgets, on a box collider. It tells the scripts when it is held and let go.</summary>
[ForScripts]
[Unread("userInitTouchPos", "boxCollider", "JoyStickHandle", "JoyStickbase", "JoyStickValue", "LastJoyStickValue", "IsPressed")]
public sealed class UIJoystick : ScriptComponent
{
    /// <summary>Seconds after which the scripts hear again that it is held.</summary>
    private const float ReportInterval = 0.5f;

    private const float RestingAlpha = 0.5f;

    private float _lastReport;

    public event Action? JoystickPress;

    public event Action? JoystickRelease;

    /// <summary>The knob.</summary>
    public Transform? handle;

    /// <summary>An arrow that turns to where the knob is.</summary>
    public Transform? dir;

    /// <summary>How far the knob goes.</summary>
    public float radius = 50f;

    /// <summary>Seconds until it shows fully once it was let go.</summary>
    public float fadeOutDelay = 0.2f;

    public WKWidget[] widgetsToFade = [];

    /// <summary>Taken off the place of the finger.</summary>
    public Vector3 userInitTouchPos { get; set; }

    public BoxCollider? boxCollider { get; private set; }

    /// <summary>The direction of the knob; zero when it rests.</summary>
    public Vector3 JoyStickValue { get; private set; }

    /// <summary>The direction at the moment when it was let go.</summary>
    public Vector3 LastJoyStickValue { get; private set; }

    public bool IsPressed { get; private set; }

    public override void OnCreate()
    {
        Transform.LocalPosition = new(75f, 75f, 0f);
        boxCollider = GetComponent<BoxCollider>();
    }

    public override void OnStart()
    {
        SwitchJoyStickMode(show: true);
        StartRoutine(FadeIn());
    }

    public override void OnFrame()
    {
        if (IsPressed && Clock.Time - _lastReport > ReportInterval)
            ReportPress();
    }

    public override void OnDisable()
    {
        ResetKnob();
        if (!IsPressed)
            return;
        IsPressed = false;
        ReportRelease();
    }

    /// <summary>The toolkit calls this.</summary>
    public void OnPress(bool isDown)
    {
        IsPressed = isDown;
        StopAllRoutines();
        if (isDown)
        {
            Fade(seconds: 0.1f);
            FollowFinger();
            ReportPress();
            return;
        }
        LastJoyStickValue = JoyStickValue;
        ResetKnob();
        StartRoutine(FadeIn());
        ReportRelease();
    }

    /// <summary>The toolkit calls this.</summary>
    public void OnDrag(Vector2 movement) => FollowFinger();

    public void SwitchJoyStickMode(bool show)
    {
        HideJoystickImmediately();
        if (!show)
            return;
        SetAlpha(RestingAlpha);
        ResetKnob();
    }

    public void HideJoystickImmediately() => SetAlpha(0f);

    public void Disable() => GameObject.SetActive(false);

    private void FollowFinger()
    {
        if (!handle.Exists() || WKEventCamera.Current is not { } camera)
            return;
        Vector3 finger = camera.EventCamera.ScreenPointToRay(new(WKEventCamera.LastTouchPosition, 0f)).Origin - userInitTouchPos;
        handle.Position = finger with { Z = handle.Position.Z };
        Vector3 position = handle.LocalPosition;
        dir.IfExists()?.LocalEulerAngles = new(0f, 0f, MathF.Atan2(position.Y, position.X) * Scalar.RadiansToDegrees);
        if (position.Length() > radius)
            handle.LocalPosition = position = position.Normalized() * radius;
        JoyStickValue = position.Normalized();
    }

    private void ResetKnob()
    {
        handle.IfExists()?.LocalPosition = default;
        JoyStickValue = default;
    }

    private void ReportPress()
    {
        JoystickPress?.Invoke();
        ScriptFunction.Call("OnJoystickPress", true);
        _lastReport = Clock.Time;
    }

    private void ReportRelease()
    {
        JoystickRelease?.Invoke();
        ScriptFunction.Call("OnJoystickPress", false);
    }

    private IEnumerator FadeIn()
    {
        yield return Wait.Seconds(fadeOutDelay);
        Fade(seconds: 0.5f);
    }

    private void Fade(float seconds)
    {
        foreach (WKWidget widget in widgetsToFade)
        {
            if (widget.Exists())
                WKTweenAlpha.Begin(widget.GameObject, seconds, end: 1f);
        }
    }

    private void SetAlpha(float alpha)
    {
        foreach (WKWidget widget in widgetsToFade)
            widget.IfExists()?.Alpha = alpha;
    }
}
