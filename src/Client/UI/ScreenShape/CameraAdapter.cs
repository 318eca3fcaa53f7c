using Engine.Rendering.Views;

namespace Client.UI.ScreenShape;

/// <summary>Keeps a camera on the whole screen, and how scripts want it fitted.</summary>
[ForScripts]
public sealed class CameraAdapter : ScriptComponent
{
    /// <summary>The camera on the same object when none is set.</summary>
    public Camera? m_camera;

    public bool bIsMainCamera;

    public bool WidthAdapter = true;

    /// <summary>From a refresh until the camera has drawn.</summary>
    [NotSaved]
    public bool NeedUpdateRect;

    /// <summary>The width for a height of 1 that the picture is made for.</summary>
    [Saved]
    public float Aspect
    {
        get;
        set
        {
            if (value > 0f)
                field = value;
            RefreshCameraRect();
        }
    } = 16f / 9f;

    public override void OnStart()
    {
        Log.Info($"CameraAdapter :{Name}");
        RefreshCameraRect();
    }

    public override void OnAfterRender() => NeedUpdateRect = false;

    public void RefreshCameraRect()
    {
        m_camera = m_camera.IfExists() ?? GetComponent<Camera>();
        NeedUpdateRect = true;
        if (!GameObject.ActiveInHierarchy || m_camera is null)
            return;
        m_camera.Viewport = new(0f, 0f, 1f, 1f);
        m_camera.Render();
    }

    /// <summary>Whoever sets up the cameras calls this after a refresh. The whole screen needs no more.</summary>
    public void UpdateRect() { }

    /// <inheritdoc cref="UpdateRect"/>
    public void NotchAdpaterInner() { }
}
