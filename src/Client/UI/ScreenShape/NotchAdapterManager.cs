using Client.Core;
using Client.Sdk;
using Engine.Device;
using Engine.UI;

namespace Client.UI.ScreenShape;

/// <summary>Keeps panels clear of a cut-out in the display, on both sides; a child "bg" that fills its panel still reaches the edges.</summary>
[ForScripts]
public sealed class NotchAdapterManager : ScriptComponent
{
    private readonly List<RectTransform> _registered = [];
    private ScreenOrientation _lastOrientation;
    private (bool, int) _lastNotch; // the device may tell of it late

    public static NotchAdapterManager Instance => Singleton<NotchAdapterManager>.Instance;

    /// <summary>In pixels; counts instead of the device's from 1 on.</summary>
    public int customNotchHeight;

    public void Regist(RectTransform panel)
    {
        if (!_registered.Contains(panel))
            _registered.Add(panel);
        Adapter();
    }

    /// <summary>Leaves a panel as it is from now on.</summary>
    public void UnRegist(RectTransform panel) => _registered.Remove(panel);

    public override void OnFrame()
    {
        (bool, int) notch = (SystemInfoBridge.HASNOTCH, SystemInfoBridge.NOTCH_HEIGHT);
        if (_lastOrientation == Screen.Orientation && _lastNotch == notch)
            return;
        (_lastOrientation, _lastNotch) = (Screen.Orientation, notch);
        Adapter();
    }

    /// <summary>Places all panels, if the device has a cut-out and lies on its side.</summary>
    public void Adapter()
    {
        _registered.RemoveAll(panel => !panel.Exists());
        int notch = customNotchHeight >= 1 ? customNotchHeight : SystemInfoBridge.NOTCH_HEIGHT;
        bool isLandscape = _lastOrientation is ScreenOrientation.LandscapeLeft or ScreenOrientation.LandscapeRight;
        if (!SystemInfoBridge.HASNOTCH || notch < 1 || !isLandscape)
            return;
        float inset = (float)notch * Screen.DisplayWidth / Math.Max(Screen.Width, 1);
        foreach (RectTransform panel in _registered)
        {
            Inset(panel, inset);
            if (panel.Find("bg") is RectTransform { } back && back.AnchorMin == Vector2.Zero && back.AnchorMax == Vector2.One)
                Inset(back, -inset);
        }
    }

    private static void Inset(RectTransform rect, float inset) => (rect.OffsetMin, rect.OffsetMax) = (new(inset, 0f), new(-inset, 0f));
}
