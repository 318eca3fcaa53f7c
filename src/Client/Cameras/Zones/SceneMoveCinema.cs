using System.Collections;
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

    private CameraBrain? Brain => Viewer.FindBrain(m_isTestMode ? m_testCamera : null);

    private bool HasArrived => !m_dollyCart.Exists() || m_dollyCart.Position >= m_targetPos || m_dollyCart.IsAtEnd;

    public override void OnStart()
    {
        if (m_dollyCart.Exists())
            (m_dollyCart.Speed, m_dollyCart.Position) = (0f, 0f);
        Brain?.LendBlend(this, m_beginDefinition);
        ShowView(false); // it may have been on, and the last that comes on is the one that counts
        ShowView(true);
        StartRoutine(Wait.Then(m_beginDelay, () => m_dollyCart.IfExists()?.Speed = m_speed));
        StartRoutine(Fly());
    }

    /// <remarks>A flight may go with its scene, or because somebody has seen enough.</remarks>
    public override void OnDisable()
    {
        StopAllRoutines();
        Brain?.ReturnBlend(this);
    }

    private IEnumerator Fly()
    {
        while (!HasArrived)
            yield return null;
        if (!m_allLive)
        {
            yield return Wait.Seconds(m_stayTime);
            Brain?.LendBlend(this, m_afterDefinition); // the camera must see this way back before the usual one is there again
            ShowView(false);
            yield return Wait.Seconds(m_afterDefinition.Time);
            m_parent.IfExists()?.Destroy();
        }
        Brain?.ReturnBlend(this);
    }

    private void ShowView(bool on) => m_virtualCamera.IfExists()?.SetActive(on);
}
