using Engine.Input;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;
using Engine.UI;
using Engine.UI.Elements;
using Engine.UI.Events;

namespace Client.Input;

/// <summary>The stick on the screen that steers the player. Keys can hold it too.</summary>
[ForScripts]
[Unread("_axis")]
public sealed class VirtualJoystick : ScriptComponent, IPointerDown, IDrag, IPointerUp, IPotentialDrag, IBeginDrag, IEndDrag
{
    /// <summary>Degrees of the fan's lines: the first half starts left of the knob, the others right of it.</summary>
    private static readonly float[] FanAngles = [126f, 162f, 198f, 234f, 18f, 54f, -18f, -54f];

    private readonly RectTransform[] _fan = new RectTransform[FanAngles.Length];
    private Vector2 _axis;
    private float _inputLength;
    private bool _isPressed;
    private bool _isKeyDriven;
    private bool _hasReported; // this frame
    private PointerEventData? _finger; // that holds or has held it
    private (KeyCode Left, KeyCode Up, KeyCode Right, KeyCode Down) _keys = (KeyCode.A, KeyCode.W, KeyCode.D, KeyCode.S);
    private KeyModifiers _modifiers;

    /// <summary>Neither hides nor lets go when the component is switched.</summary>
    public bool ForceShow;

    /// <summary>The stick comes to the finger.</summary>
    public bool IsRelocation;

    /// <summary>The stick is seen only while it is held.</summary>
    public bool IsAutoHide;

    /// <summary>The stick goes back to its origin when it is let go.</summary>
    public bool IsAutoOrigin;

    public float OriginX;

    public float OriginY;

    /// <summary>What moves and hides: knob and background.</summary>
    public RectTransform? JoystickGroup;

    /// <summary>Its size is that of the fan of lines.</summary>
    public RectTransform? JoystickBackGround;

    /// <summary>An arrow that scripts turn.</summary>
    public Transform? JoystickDir;

    /// <summary>The knob.</summary>
    [Saved]
    public RectTransform? JoystickGraphic
    {
        get;
        set
        {
            field = value;
            if (IsActiveAndEnabled) // else its looks aren't all set yet
                ShowAxis();
        }
    }

    /// <summary>Seen while the stick is hidden.</summary>
    [Saved("_joystickBackUI")]
    public RectTransform? JoystickBack;

    public Sprite? LineTexture;

    /// <summary>Added to the radius of the fan.</summary>
    public float DeltaR;

    public float lineWidth = 4f;

    public Color lineColor = Color.Red;

    /// <summary>How fast the stick comes back when it is let go: the part of its way in a second, as if that were never less.</summary>
    public float Spring = 25f;

    /// <summary>Smaller deflections don't count.</summary>
    public float DeadZone = 0.1f;

    /// <summary>The output for each deflection, both from 0 to 1.</summary>
    public AnimationCurve outputCurve = AnimationCurve.Linear(0f, 0f, 1f, 1f);

    /// <summary>Brings the axis, each frame while the stick is held and until it is back.</summary>
    public UIEvent<Vector2> onValueChange = new();

    public UIEvent<bool> onPress = new();

    public bool IsPressed => _isPressed || _isKeyDriven;

    /// <summary>Right and up, up to 1 together.</summary>
    public Vector2 JoystickAxis
    {
        get
        {
            float length = _axis.Length();
            return length <= DeadZone || length == 0f ? default : _axis * (outputCurve.Evaluate(length) / length);
        }
        set => SetAxis(value);
    }

    public RectTransform? rectTransform => JoystickGroup.Exists() ? JoystickGroup : Transform as RectTransform;

    /// <summary>Where the stick points on the ground as a camera sees it; the length is that of the axis.</summary>
    public Vector3 DirectionFor(Camera camera)
    {
        Vector2 axis = JoystickAxis;
        Transform view = camera.Transform;
        return view.Forward.Flat().Normalized() * axis.Y + view.Right.Flat().Normalized() * axis.X;
    }

    /// <param name="left">0 for none, as for the other keys.</param>
    /// <param name="up">For ahead.</param>
    /// <param name="right">For the right.</param>
    /// <param name="down">For back.</param>
    /// <param name="modifiers">Keys to hold as well.</param>
    public void SetHotkey(KeyCode left, KeyCode up, KeyCode right, KeyCode down, KeyModifiers modifiers)
        => (_keys, _modifiers) = ((left, up, right, down), modifiers);

    public void SetAxis(Vector2 value)
    {
        _inputLength = _axis.Length();
        float length = value.Length();
        _axis = length > 1f ? value / length : value;
        if (!_hasReported)
            onValueChange.Invoke(JoystickAxis);
        ShowAxis();
    }

    public void OnPointerDown(PointerEventData data)
    {
        if (!IsActiveAndEnabled || IsPressed || rectTransform is not { } rect)
            return;
        if (IsRelocation && JoystickGroup.Exists() && JoystickGroup.Parent is RectTransform parent
            && parent.TryGetLocalPoint(data.Position, data.PressCamera, out Vector2 position))
            JoystickGroup.LocalPosition = new(position, 0f);
        data.EventSystem?.Select(GameObject, data);
        if (rect.TryGetLocalPoint(data.Position, data.PressCamera, out Vector2 point))
            SetAxis(point / Vector2.Max(rect.Rect.Size / 2f, Vector2.One));
        _finger = data;
        _hasReported = true;
        _isPressed = true;
        Press();
    }

    public void OnDrag(PointerEventData data)
    {
        if (!_isPressed || _isKeyDriven || data.PointerId != _finger?.PointerId)
            return;
        if (rectTransform?.TryGetLocalPoint(data.Position, data.PressCamera, out Vector2 point) != true)
            return;
        _axis = point;
        SetAxis(point);
        _hasReported = true;
    }

    public void OnPointerUp(PointerEventData data)
    {
        if (!_isPressed || _isKeyDriven || data.PointerId != _finger?.PointerId)
            return;
        if (IsAutoOrigin && JoystickGroup.Exists())
            JoystickGroup.LocalPosition = new(OriginX, OriginY, 0f);
        Release();
    }

    public void OnInitializePotentialDrag(PointerEventData data)
    {
        if (IsActiveAndEnabled)
            data.UseDragThreshold = false;
    }

    /// <remarks>A drag begins with the press already.</remarks>
    public void OnBeginDrag(PointerEventData data) { }

    public void OnEndDrag(PointerEventData data) { }

    public override void OnEnable()
    {
        Reset();
        if (_isPressed && _finger?.PointerPress != GameObject) // let go while the stick was off, which then hears of nothing
            Release();
    }

    public override void OnDisable() => Reset();

    public override void OnFrame()
    {
        if (!_isPressed)
            ReadKeys();
        if (IsPressed && !_hasReported)
            onValueChange.Invoke(JoystickAxis);
    }

    public override void OnLateFrame()
    {
        if (!IsPressed && _axis != default)
        {
            Vector2 left = _axis * (1f - MathF.Min(Clock.UnscaledFrameTime * Spring, 1f));
            SetAxis(left.LengthSquared() <= 0.0001f ? default : left);
        }
        _hasReported = false;
    }

    public override void OnDestroy()
    {
        foreach (RectTransform? line in _fan)
            line.IfExists()?.GameObject.Destroy();
    }

    private void ReadKeys()
    {
        if (UserInput.IsTyping && !_isKeyDriven)
            return;
        (bool left, bool up, bool right, bool down) = (UserInput.Modifiers & _modifiers) == _modifiers && !UserInput.IsTyping
            ? (IsHeld(_keys.Left), IsHeld(_keys.Up), IsHeld(_keys.Right), IsHeld(_keys.Down))
            : default;
        bool isAnyHeld = left || up || right || down;
        if (isAnyHeld && !_isKeyDriven)
        {
            _isKeyDriven = true;
            Press();
        }
        else if (!isAnyHeld && _isKeyDriven)
        {
            Release();
            _hasReported = true;
            SetAxis(default);
        }
        if (!_isKeyDriven)
            return;
        SetAxis(new((right ? 1f : 0f) - (left ? 1f : 0f), (up ? 1f : 0f) - (down ? 1f : 0f)));
        _hasReported = true;
    }

    private static bool IsHeld(KeyCode key) => key != 0 && TouchInput.GetKey(key);

    private void Press()
    {
        onPress.Invoke(true);
        Show(true);
    }

    private void Release()
    {
        _isPressed = _isKeyDriven = false;
        onPress.Invoke(false);
        Show(false);
    }

    private void Reset()
    {
        if (ForceShow)
            return;
        _isPressed = _isKeyDriven = false;
        onPress.Invoke(false);
        if (_axis != default) // nothing brings it back while the stick is off
        {
            _hasReported = false;
            SetAxis(default);
        }
        if (IsAutoHide && JoystickGroup.Exists() && JoystickBack.Exists())
            JoystickGroup.LocalPosition = JoystickBack.LocalPosition;
        Show(false);
    }

    private void Show(bool isHeld)
    {
        if (!IsAutoHide || !JoystickGroup.Exists())
            return;
        JoystickGroup.GameObject.SetActive(isHeld);
        JoystickBack.IfExists()?.GameObject.SetActive(!isHeld);
    }

    private void ShowAxis()
    {
        if (!JoystickGraphic.Exists() || rectTransform is not { } rect)
            return;
        JoystickGraphic.LocalPosition = new(_axis * MathF.Min(_inputLength, rect.Rect.Width / 2f), 0f);
        if (JoystickBackGround.Exists())
            SpanFan(JoystickGraphic, JoystickBackGround.Rect.Size);
    }

    private void SpanFan(RectTransform knob, Vector2 size)
    {
        float radius = MathF.Max(size.X, size.Y) / 2f + DeltaR;
        for (int i = 0; i < _fan.Length; i++)
        {
            if (!_fan[i].Exists())
                _fan[i] = MakeLine(knob);
            float side = i < _fan.Length / 2 ? -0.5f : 0.5f;
            Vector2 start = new(side * knob.Rect.Width, 0f);
            Vector2 displacement = new Vector2(knob.LocalPosition.X, knob.LocalPosition.Y) + radius * VectorMath.DirectionOf(FanAngles[i]) - start;
            _fan[i].LocalPosition = new(start, 0f);
            _fan[i].SizeDelta = new(displacement.Length(), lineWidth);
            _fan[i].LocalEulerAngles = new(0f, 0f, MathF.Atan2(displacement.Y, displacement.X) * Scalar.RadiansToDegrees);
        }
    }

    private RectTransform MakeLine(RectTransform knob)
    {
        GameObject line = new("line") { Layer = knob.GameObject.Layer };
        Image image = line.AddComponent<Image>();
        (image.Sprite, image.Color, image.RaycastTarget) = (LineTexture, lineColor, false);
        RectTransform rect = (RectTransform)line.Transform;
        rect.SetParent(knob, keepWorldPlacement: false);
        rect.Pivot = new(0f, 0.5f);
        return rect;
    }
}
