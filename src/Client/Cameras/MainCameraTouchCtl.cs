using Client.Cameras.Modes;
using Client.Core;
using Client.Input;
using Engine.Device;
using Engine.Input;
using Engine.UI.Events;

namespace Client.Cameras;

/// <summary>Turns the main camera by drags and zooms it by pinches and the mouse wheel. What begins over the interface doesn't count.</summary>
[ForScripts]
public sealed class MainCameraTouchCtl : ScriptComponent
{
    /// <summary>Degrees for a drag over the whole width of the screen.</summary>
    private const float YawPerScreen = 400f;

    /// <summary>Degrees for a drag over the whole height.</summary>
    private const float PitchPerScreen = 100f;

    /// <summary>Units for each pixel and second of a pinch.</summary>
    private const float ZoomPerPixel = -10f;

    /// <summary>Units for each notch of the wheel.</summary>
    private const float ZoomPerNotch = -0.8f;

    private readonly List<Touch> _fingers = [];
    private readonly HashSet<int> _tracked = [];
    private bool _isMouseDragging;
    private Vector2 _dragStart;
    private float _dragStartYaw;
    private float _dragStartPitch;
    private int _dragFinger = -1;

    public static MainCameraTouchCtl? instance => Singleton<MainCameraTouchCtl>.Current;

    /// <summary>Whether it works; the name that scripts know.</summary>
    public bool enabled { get => Enabled; set => Enabled = value; }

    public bool isDrag => _isMouseDragging || _tracked.Count > 0;

    private static MainCameraController Follow => MainCamera.Instance.camMain;

    /// <summary>A screen position in fractions of the screen.</summary>
    public static Vector2 Mouse2Normal(Vector2 position) => position / new Vector2(Screen.Width, Screen.Height);

    public override void OnCreate() => Singleton<MainCameraTouchCtl>.Current = this;

    public override void OnDisable() => LetGo();

    public override void OnFrame()
    {
        if (!Follow.enableDrag)
        {
            LetGo();
            return;
        }
        if (DeviceInfo.IsMobile)
            FollowFingers();
        else
            FollowMouse();
    }

    private void LetGo()
    {
        _isMouseDragging = false;
        _tracked.Clear();
    }

    private void FollowMouse()
    {
        Vector2 position = TouchInput.mousePosition;
        bool isOverInterface = EventSystem.Current?.IsPointerOverUI() ?? false;
        if (UserInput.Wheel.Y != 0f && !isOverInterface)
            Follow.defaultFollowDistance += UserInput.Wheel.Y * ZoomPerNotch;
        if (TouchInput.GetMouseButtonDown(0))
        {
            StartDrag(position);
            _isMouseDragging = !isOverInterface;
        }
        if (TouchInput.GetMouseButtonUp(0))
            _isMouseDragging = false;
        if (_isMouseDragging)
            Drag(position);
    }

    private void FollowFingers()
    {
        _fingers.Clear();
        for (int i = 0; i < TouchInput.touchCount; i++)
        {
            Touch touch = TouchInput.GetTouch(i);
            if (touch.Phase == TouchPhase.Began && EventSystem.Current?.IsPointerOverUI(touch.FingerId) != true)
                _tracked.Add(touch.FingerId);
            else if (touch.Phase is TouchPhase.Ended or TouchPhase.Cancelled)
                _tracked.Remove(touch.FingerId);
            if (_tracked.Contains(touch.FingerId))
                _fingers.Add(touch);
        }
        if (_fingers.Count < _tracked.Count) // the device lost a finger without a word
            _tracked.RemoveWhere(id => !_fingers.Exists(finger => finger.FingerId == id));

        if (_fingers.Count >= 2)
        {
            Pinch(_fingers[0], _fingers[1]);
            _dragFinger = -1; // whichever stays begins a drag from where it is then
        }
        else if (_fingers.Count == 1)
        {
            Touch finger = _fingers[0];
            if (finger.Phase == TouchPhase.Began || finger.FingerId != _dragFinger)
            {
                StartDrag(finger.Position);
                _dragFinger = finger.FingerId;
            }
            else if (finger.Phase == TouchPhase.Moved)
                Drag(finger.Position);
        }
    }

    private static void Pinch(in Touch first, in Touch second)
    {
        float before = Vector2.Distance(first.Position - first.Movement, second.Position - second.Movement);
        if (MainCamera.Instance.camMode == CameraMode.Follow)
            Follow.defaultFollowDistance += (Vector2.Distance(first.Position, second.Position) - before) * Clock.FrameTime * ZoomPerPixel;
    }

    private void StartDrag(Vector2 position)
    {
        _dragStart = Mouse2Normal(position);
        _dragStartYaw = Follow.yawDegree;
        _dragStartPitch = Follow.pitchDegree;
    }

    private void Drag(Vector2 position)
    {
        Vector2 displacement = Mouse2Normal(position) - _dragStart;
        Follow.targetYaw = _dragStartYaw - displacement.X * YawPerScreen;
        Follow.targetPitch = _dragStartPitch - displacement.Y * PitchPerScreen;
    }
}
