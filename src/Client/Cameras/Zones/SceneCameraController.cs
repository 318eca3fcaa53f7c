using Client.Cameras.Previews;
using Client.Core;
using Engine.Collisions;
using Engine.Rendering.Views;
using Engine.Rigs;

namespace Client.Cameras.Zones;

/// <summary>A place in the scene where the player sees himself through the place's own cameras.</summary>
public sealed class SceneCameraController : ScriptComponent
{
    /// <summary>Whether a developer looks, through <see cref="m_testCamera"/>, and not the game's main camera.</summary>
    public bool m_testModule;

    public Camera? m_testCamera;

    /// <summary>The number of the layer whose objects count.</summary>
    public int m_triggerLayerMask = GameLayers.HostPlayer;

    /// <summary>Destroyed after the first visit of a place that works only once.</summary>
    public GameObject? m_parent;

    /// <summary>Holds the cameras; active while somebody is there.</summary>
    public GameObject? m_cinemaParent;

    /// <summary>Whom the cameras go along with.</summary>
    public GameObject? m_followObj;

    /// <summary>Whom the cameras look at.</summary>
    public GameObject? m_lookatObj;

    /// <summary>The way into the place's view.</summary>
    public BlendDefinition m_beginDefinition = new();

    /// <summary>The way back.</summary>
    public BlendDefinition m_endDefinition = new();

    public VirtualCamera[] m_cinemaList = [];

    /// <summary>Whether the place works only once.</summary>
    public bool m_onceLife;

    /// <summary>Whether the view comes back when the player leaves.</summary>
    public bool m_backControl = true;

    private bool _holdsView;
    private Collider? _visitor;

    private bool IsTest => m_testModule && m_testCamera.Exists();

    private CameraBrain? Brain => Viewer.FindBrain(IsTest ? m_testCamera : null);

    public override void OnStart()
    {
        SetViewsActive(false);
        if (!m_followObj.Exists() || !m_lookatObj.Exists())
            StorePlayer.InsertCinemaBase(this);
        foreach (VirtualCamera view in m_cinemaList)
        {
            if (m_followObj.Exists())
                view.Follow = m_followObj.Transform;
            if (m_lookatObj.Exists())
                view.LookAt = m_lookatObj.Transform;
        }
        _ = Brain; // made now, it knows by the first visit how the view moves
    }

    public override void OnTriggerEnter(Collider other)
    {
        if (other.GameObject.Layer != m_triggerLayerMask)
            return;
        CancelCall(EndVisit);
        _visitor = other;
        SetFollowing(false);
        Brain?.LendBlend(this, m_beginDefinition);
        SetViewsActive(true);
    }

    public override void OnTriggerExit(Collider other)
    {
        if (other.GameObject.Layer == m_triggerLayerMask)
            Leave();
    }

    public override void OnFrame()
    {
        if (_holdsView && !_visitor.Exists()) // whoever is destroyed leaves without a word
            Leave();
    }

    /// <remarks>Nobody would leave a place that is gone.</remarks>
    public override void OnDisable()
    {
        if (_holdsView)
            GiveBack();
        Brain?.ReturnBlend(this);
        CancelCall(EndVisit);
    }

    private void Leave()
    {
        if (m_onceLife || m_backControl)
            GiveBack();
    }

    private void GiveBack()
    {
        SetFollowing(true);
        if (!IsTest && m_cinemaList.Length > 0)
            MainCamera.Instance.camMain.ForcePosition(); // the picture comes from elsewhere; it needn't see the camera catch up
        Brain?.LendBlend(this, m_endDefinition);
        SetViewsActive(false);
        CancelCall(EndVisit);
        CallLater(EndVisit, m_endDefinition.Time);
    }

    private void EndVisit()
    {
        Brain?.ReturnBlend(this);
        if (m_onceLife)
            m_parent.IfExists()?.Destroy();
    }

    /// <summary>Lets the usual camera follow the player, or keeps it still.</summary>
    private void SetFollowing(bool on)
    {
        _holdsView = !on;
        if (!IsTest)
            MainCamera.Instance.camMain.enable = on && !BossCamMotion.HasView; // which gives it back itself
        else if (m_testCamera!.GetComponent<PlayerCamController>() is { } follow)
            follow.Enabled = on;
    }

    private void SetViewsActive(bool on) => m_cinemaParent.IfExists()?.SetActive(on);
}
