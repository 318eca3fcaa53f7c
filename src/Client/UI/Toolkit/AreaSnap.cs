using Engine.WKit.Events;
using Engine.WKit.Widgets;

namespace Client.UI.Toolkit;

/// <summary>Fits the widget on its object to an area: once, and again when the screen has a new size.</summary>
public abstract class AreaSnap : ScriptComponent
{
    /// <summary>Gives the area: by its widget, its panel, or all that is below it.</summary>
    public GameObject? container;

    /// <summary>Off: the widget is fitted in each frame.</summary>
    public bool runOnlyOnce = true;

    [Saved]
    private bool _isStarted; // copies follow the screen, too

    public override void OnCreate() => WKEventCamera.ScreenResized.AddListener(OnScreenResize);

    public override void OnDestroy() => WKEventCamera.ScreenResized.RemoveListener(OnScreenResize);

    public override void OnStart()
    {
        OnFrame();
        _isStarted = true;
    }

    public override void OnFrame()
    {
        Reposition();
        if (runOnlyOnce)
            Enabled = false;
    }

    /// <summary>Fits the widget now.</summary>
    public void Reposition()
    {
        if (GetComponent<WKWidget>() is { } widget && ContainerArea.Of(container) is { Rect: { Width: > 0f } or { Height: > 0f } } area)
            Fit(widget, area);
    }

    private protected abstract void Fit(WKWidget widget, ContainerArea area);

    /// <remarks>One that is hidden follows once it is seen.</remarks>
    private void OnScreenResize() => Enabled |= _isStarted && runOnlyOnce;
}
