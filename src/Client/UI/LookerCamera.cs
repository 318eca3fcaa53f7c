using Client.UI.Hud;
using Engine.Device;
using Engine.Rendering.Views;
using Engine.UI;
using Engine.UI.Canvases;

namespace Client.UI;

/// <summary>Keeps an element of the interface over its own object in the scene.</summary>
[ForScripts]
[LateOrder(UHUDFollowTarget.AfterCamera)]
public sealed class LookerCamera : ScriptComponent
{
    /// <summary>The element that moves.</summary>
    public GameObject? p_Root { private get; set; }

    /// <summary>The camera that sees this object.</summary>
    public Camera? m_scene_cam;

    public Canvas? m_canvas;

    /// <summary>How far above the object the element is, in units of the interface.</summary>
    public float m_up_offset = 80f;

    public override void OnLateFrame()
    {
        if (p_Root.Exists() && m_scene_cam.Exists())
            p_Root.Transform.LocalPosition = GetUIPosByScreen(Transform);
    }

    /// <summary>Where the interface shows an object, from the middle of the canvas.</summary>
    public Vector3 GetUIPosByScreen(Transform t)
    {
        if (!m_canvas.Exists() || !m_scene_cam.Exists())
            return Vector3.Zero;
        Vector3 point = m_scene_cam.WorldToScreenPoint(t.Position) - new Vector3(Screen.Width / 2, Screen.Height / 2, 0f);
        Rect canvas = ((RectTransform)m_canvas.Transform).Rect;
        return new(point.X * canvas.Width / Screen.Width, m_up_offset + point.Y * canvas.Height / Screen.Height, 0f);
    }
}
