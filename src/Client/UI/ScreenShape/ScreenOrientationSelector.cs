using Engine.Device;

namespace Client.UI.ScreenShape;

/// <summary>Shows some objects on wide screens and others on high ones.</summary>
public sealed class ScreenOrientationSelector : ScriptComponent
{
    public GameObject?[]? landscapeElements;
    public GameObject?[]? portraitElements;

    private bool? _isLandscape;

    public override void OnFrame()
    {
        bool isLandscape = Screen.Width > Screen.Height;
        if (_isLandscape == isLandscape)
            return;
        _isLandscape = isLandscape;
        landscapeElements?.SetActive(isLandscape);
        portraitElements?.SetActive(!isLandscape);
    }
}
