using Engine.Rendering.Views;
using Engine.Rigs;

namespace Client.Cameras.Zones;

/// <summary>A flight of the camera over a scene, once: on a cart along its track, a while at the end of it, and back.</summary>
public sealed class SceneMoveCinema : ScriptComponent
{
    /// <summary>Whether a developer looks, through <see cref="m_testCamera"/>, and not the game's main camera.</summary>
    public bool m_isTestMode;

    public Camera? m_testCamera;

    /// <summary>Destroyed after the flight.</summary>
    public GameObject? m_parent;

    /// <summary>The view that rides on the cart.</summary>
    public GameObject? m_virtualCamera;

    /// <summary>The way into the flight.</summary>
    public BlendDefinition m_beginDefinition = new();

    /// <summary>The way back.</summary>
    public BlendDefinition m_afterDefinition = new();

    public DollyCart? m_dollyCart;

    /// <summary>Seconds before the cart starts.</summary>
    public float m_beginDelay;

    /// <summary>Of the cart, in metres a second.</summary>
    public float m_speed;

    /// <summary>Where on the track the flight is over, in metres. The end of the track will do, too.</summary>
    public float m_targetPos = -1f;

    /// <summary>Seconds at the end.</summary>
    [Saved] internal float m_stayTime = 1f;

    /// <summary>Whether the camera stays there for good.</summary>
    [Saved] internal bool m_allLive;

    private bool _isRunning;
    private bool _isWaiting; // for the cart to start
    private bool _isLeaving;
    private float _blendOutTime;

    private CameraBrain? Brain => Viewer.FindBrain(m_isTestMode ? m_testCamera : null);

    private bool HasArrived => !m_dollyCart.Exists() || m_dollyCart.Position >= m_targetPos || m_dollyCart.IsAtEnd;

    public override void OnStart()
    {
        if (m_dollyCart.Exists())
            (m_dollyCart.Speed, m_dollyCart.Position) = (0f, 0f);
        Brain?.LendBlend(this, m_beginDefinition);
        ShowView(false); // it may have been on, and the last that comes on is the one that counts
        ShowView(true);
        _blendOutTime = m_afterDefinition.Time;
        _isRunning = _isWaiting = true;
    }

    public override void OnFrame()
    {
        if (_isWaiting && (m_beginDelay -= Clock.FrameTime) <= 0f)
        {
            _isWaiting = false;
            m_dollyCart.IfExists()?.Speed = m_speed;
        }
        if (!_isRunning || !HasArrived)
            return;
        if (m_allLive)
        {
            EndFlight();
            return;
        }
        m_stayTime -= Clock.FrameTime;
        if (m_stayTime > 0f)
            return;
        if (!_isLeaving) // the camera must see this way back before the usual one is there again
        {
            _isLeaving = true;
            Brain?.LendBlend(this, m_afterDefinition);
            ShowView(false);
            return;
        }
        _blendOutTime -= Clock.FrameTime;
        if (_blendOutTime > 0f)
            return;
        EndFlight();
        m_parent.IfExists()?.Destroy();
    }

    /// <remarks>A flight may go with its scene, or because somebody has seen enough.</remarks>
    public override void OnDisable()
    {
        if (_isRunning)
            EndFlight();
    }

    private void EndFlight()
    {
        _isRunning = false;
        Brain?.ReturnBlend(this);
    }

    private void ShowView(bool on) => m_virtualCamera.IfExists()?.SetActive(on);
}
