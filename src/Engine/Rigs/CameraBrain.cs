using Engine.Rendering.Views;

namespace Engine.Rigs;

/// <summary>Gives the camera on its object the view of the virtual camera that is on, and its own view back when none is.</summary>
/// <remarks>The picture never stops or starts with a jerk, also when another view is wanted on the way.</remarks>
[ForScripts]
[LateOrder(1)] // once everybody else has placed the camera
public sealed class CameraBrain : ScriptComponent
{
    /// <summary>Units a second. What is faster was put there, and the picture doesn't go on like that.</summary>
    private const float Fastest = 40f;

    /// <summary>How the picture goes to the next view that is wanted.</summary>
    public BlendDefinition m_DefaultBlend = new();

    private Camera? _camera;
    private VirtualCamera? _live;
    private BlendDefinition? _blend; // none: the picture shows what is wanted

    /// <summary>Seconds since the blend began; below 0 in its first frame.</summary>
    private float _time;

    private ViewOffset _start;
    private ViewOffset _startSpeed;

    /// <summary>What the camera would show without any virtual one.</summary>
    private CameraView _own;

    // The last frame: what was wanted, what was shown, and how that changed in a second.
    private CameraView _goal;
    private CameraView _shown;
    private ViewOffset _speed;
    private int _frame = int.MinValue;

    // While somebody has lent another blend.
    private BlendDefinition? _usualBlend;
    private object? _lender;

    public override void OnLateFrame()
    {
        if (_frame != Clock.FrameCount)
            Place(isPlaced: false);
    }

    /// <summary>For whoever has just placed the camera and wants to know what it really shows.</summary>
    [NotForScripts]
    public void Place() => Place(isPlaced: true);

    /// <summary>Goes to the next views as somebody wants it who takes the picture elsewhere for a while.</summary>
    [NotForScripts]
    public void LendBlend(object lender, BlendDefinition blend)
    {
        _usualBlend ??= m_DefaultBlend;
        (_lender, m_DefaultBlend) = (lender, blend);
    }

    /// <summary>Goes back to the usual blend, unless somebody else has lent his own since.</summary>
    [NotForScripts]
    public void ReturnBlend(object lender)
    {
        if (_lender != lender || _usualBlend is null)
            return;
        (m_DefaultBlend, _usualBlend, _lender) = (_usualBlend, null, null);
    }

    private void Place(bool isPlaced)
    {
        if (!_camera.Exists() && (_camera = GetComponent<Camera>()) is null)
            return;
        float seconds = _frame == Clock.FrameCount ? 0f : Clock.FrameTime;
        CameraView now = CameraView.Of(_camera);
        if (_frame < Clock.FrameCount - 1) // new here, or back
            (_own, _goal, _shown, _speed) = (now, now, now, default);
        _frame = Clock.FrameCount;
        if (isPlaced || now != _shown)
            _own = now;

        VirtualCamera? live = VirtualCamera.Live;
        CameraView goal = live?.Place(seconds) ?? _own;
        bool isItsOwn = live is null && _live is null;
        if (live != _live)
        {
            BlendDefinition blend = live?.Blend ?? m_DefaultBlend;
            (_live, _blend, _time) = (live, blend.IsCut ? null : blend, -1f);
        }
        if (_blend is not null)
            Blend(_blend, goal, seconds).Show(_camera);
        else if (!isItsOwn)
            goal.Show(_camera);

        now = CameraView.Of(_camera);
        if (seconds > 0f)
            _speed = Speed(_shown, now, seconds);
        (_goal, _shown) = (goal, now);
    }

    private CameraView Blend(BlendDefinition blend, in CameraView goal, float seconds)
    {
        if (seconds == 0f)
            return _shown;
        if (_time < 0f) // how fast the goal moves is known in the next frame
        {
            _time = 0f;
            return _shown.Add(_speed * seconds);
        }
        if (_time == 0f)
            (_start, _startSpeed) = (_shown.From(_goal), _speed - Speed(_goal, goal, seconds));
        _time += seconds;
        if (_time >= blend.Time)
            _blend = null;
        return goal.Add(blend.Left(_start, _startSpeed, _time));
    }

    private static ViewOffset Speed(in CameraView from, in CameraView to, float seconds)
    {
        ViewOffset speed = to.From(from) * (1f / seconds);
        return speed.Displacement.Length() > Fastest ? default : speed;
    }
}
