using Engine.Rendering.Views;
using Engine.WKit.Events;
using Engine.WKit.Widgets;

namespace Client.UI.Toolkit;

/// <summary>Keeps a widget in step with the right edge of the screen.</summary>
public abstract class ScreenEdgeWidget : ScriptComponent
{
    /// <summary>The camera that shows the widget; none: it is looked for.</summary>
    public Camera? camera;

    private WKWidget? _widget;

    public override void OnStart()
    {
        _widget = GetComponent<WKWidget>();
        FindCamera();
    }

    public override void OnLateFrame()
    {
        if (_widget.Exists() && FindCamera() is { } camera)
            Follow(_widget, camera.ScreenToWorldPoint(new(camera.PixelRect.XMax, 0f, 0f)));
    }

    /// <param name="edge">A point of the world at the right edge of the screen.</param>
    private protected abstract void Follow(WKWidget widget, Vector3 edge);

    private Camera? FindCamera() => camera = camera.IfExists() ?? WKEventCamera.CameraForLayer(GameObject.Layer);
}
