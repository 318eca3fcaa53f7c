using Client.Update.Program;

namespace Client.Update.Panels;

/// <summary>A wait for a server. When it gets long the player hears of it, and may play without updates or leave.</summary>
/// <param name="canPlayOn">Whether what is installed can be played; else he can only leave.</param>
internal sealed class ServerWait(bool canPlayOn = true) : IDisposable
{
    private readonly StepResult<bool> _playsOn = new();
    private float _start = Clock.RealTime;
    private UIPanelUpdateMessageBox? _box;

    /// <summary>Whether to wait for another frame. To be asked once in each.</summary>
    public bool GoesOn()
    {
        ShowBackground();
        if (_box is null && !HealthNotice.IsShown && Clock.RealTime - _start > UpdateFlow.Instance.QuietTime)
            _box = UpdateFlow.Instance.OfferToPlay("update server doesn't answer", _playsOn, canPlayOn);
        return !_playsOn.value;
    }

    /// <summary>Keeps the window from staying black. For each frame of a wait that ends by itself, and so needs no question.</summary>
    public void ShowBackground()
    {
        if (Clock.RealTime - _start > UpdateFlow.Instance.QuietTime / 8f)
            UpdateBackground.Create();
    }

    /// <summary>The server has answered, and the next wait begins.</summary>
    public void Restart()
    {
        _start = Clock.RealTime;
        Dispose();
        _box = null;
    }

    /// <summary>The server has answered after all, or nobody waits any more.</summary>
    public void Dispose()
    {
        if (_box.Exists())
            UpdateUiLoaderHolder.GetLoader().Close(_box);
    }
}
