using Client.Core;
using Engine.Rendering.Views;
using Engine.UI.Canvases;

namespace Client.UI;

/// <summary>Draws a camera's picture between two layers of the interface, so that a model can stand between them.</summary>
[ForScripts]
public sealed class GUI3DMixCameraMgr : ScriptComponent
{
    /// <summary>Draws the lower layer. It is on this object.</summary>
    public Camera? camera1;

    /// <summary>Draws the upper layer.</summary>
    public Camera? camera2;

    /// <summary>Draws what stands between them; none while nothing does.</summary>
    public Camera? camera3d;

    public Canvas? canvas;

    public void Open3DRender(Camera? camera)
    {
        if (!camera.Exists())
            return;
        camera3d = camera;
        camera1.IfExists()?.CullingMask = 1 << Layers.UI;
    }

    public void Close3DRender()
    {
        camera3d = null;
        camera1.IfExists()?.CullingMask = (1 << Layers.UI) | (1 << GameLayers.UI2);
        camera2.IfExists()?.Enabled = false;
    }

    public override void OnAfterRender()
    {
        if (!camera1.Exists() || !camera2.Exists() || !camera3d.Exists() || !camera3d.GameObject.ActiveInHierarchy)
            return;
        camera1.Enabled = false;
        DrawOver(camera3d);
        canvas.IfExists()?.WorldCamera = camera2;
        DrawOver(camera2);
        camera1.Enabled = true;
        canvas.IfExists()?.WorldCamera = camera1;
    }

    private static void DrawOver(Camera camera)
    {
        camera.Enabled = true;
        camera.Clear = CameraClear.Nothing;
        camera.UsesOcclusionCulling = false;
        camera.Render();
        camera.Enabled = false;
    }
}
