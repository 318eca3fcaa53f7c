using Client.Update.Program;
using Engine;

namespace Client.Update.Panels;

/// <summary>A wait for a server. When it gets long the player hears of it, and may play without updates or leave.</summary>
internal sealed class ServerWait : IDisposable
{
    private readonly float _start = Clock.RealTime;
    private UIPanelUpdateMessageBox? _box;

    /// <summary>Seconds until the player is told.</summary>
    internal static float QuietTime { get; set; } = 4f;

    /// <summary>Whether to wait for another frame. To be asked once in each.</summary>
    public bool GoesOn()
    {
        if (_box is null && Clock.RealTime - _start > QuietTime)
            _box = UpdateFlow.Instance.OfferToPlay("update server doesn't answer");
        return !UpdateFlow.Instance.IsGivenUp;
    }

    /// <summary>The server has answered after all, or nobody waits any more.</summary>
    public void Dispose()
    {
        if (_box.Exists())
            UpdateUiLoaderHolder.GetLoader().Close(_box);
    }
}
