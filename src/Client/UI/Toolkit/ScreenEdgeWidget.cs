using Engine.Rendering.Views;
using Engine.WKit.Events;
using Engine.WKit.Widgets;

namespace Client.UI.Toolkit;

/// <summary>Keeps a widget in step with the right edge of the screen.</summary>
public abstract class ScreenEdgeWidget : ScriptComponent
{
    private WKWidget? _widget;

    private protected abstract Camera? Camera { get; set; }

    public override void OnStart()
    {
        _widget = GetComponent<WKWidget>();
        FindCamera();
    }

    public override void OnFrame()
    {
        if (_widget.Exists() && FindCamera() is { } camera)
            Follow(_widget, camera.ScreenToWorldPoint(new(camera.PixelRect.XMax, 0f, 0f)));
    }

    /// <param name="edge">A point of the world at the right edge of the screen.</param>
    private protected abstract void Follow(WKWidget widget, Vector3 edge);

    private Camera? FindCamera() => Camera.Exists() ? Camera : Camera = WKEventCamera.CameraForLayer(GameObject.Layer);
}
