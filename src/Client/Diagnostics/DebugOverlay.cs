/*
 * Draws debugging aids over the game with immediate-mode calls, so OnGui has to issue each label
 * again whenever it runs. The Show methods only set flags and reset state, which OnGui reads
 * later. The "Next" button depends on none of these flags, only on the host's isNetWork.
 */
using Client.Core;
using Client.Lua;
using Client.Settings;
using Client.Timers;
using Engine.UI.Immediate;

namespace Client.Diagnostics;

/// <summary>What developers see on the screen: the frame rate, texts of the scripts, the server's time.</summary>
public sealed class DebugOverlay : ScriptComponent
{
    private static readonly GuiStyle BigText = new() { FontSize = 50 };
    private static readonly GuiStyle StatText = new() { FontSize = 40 };

    private readonly List<StatInfo> _statInfos = [];
    private readonly FrameRateCounter _shownFrameRate = new();
    private bool _showFps;
    private bool _showStat;
    private bool _showServerTime;
    private string _fpsText = "";

    public static DebugOverlay Instance
        => Singleton<DebugOverlay>.FindOr(static () => ClientHost.Instance.GameObject.GetOrAddComponent<DebugOverlay>());

    public void ShowFPS(bool on)
    {
        _showFps = on;
        if (!on)
            return;
        _shownFrameRate.Restart();
        // Without this, the rate from the last time it was on would show until the counter has a
        // new one.
        _fpsText = "";
    }

    /// <summary>Switches the statistics on or off, empty both ways.</summary>
    public void ShowStat(bool on)
    {
        _showStat = on;
        _statInfos.Clear();
    }

    /// <summary>
    /// Switch the statistics on before adding texts, since ShowStat clears the list.
    /// </summary>
    public void AddStatInfo(Rect rect, string text) => _statInfos.Add(new(rect, text));

    public void RemoveAllStatInfo() => _statInfos.Clear();

    public void ShowServerTime(bool on) => _showServerTime = on;

    public override void OnGui()
    {
        if (_showFps)
        {
            // The text is rebuilt only when Update returns true; until then the previous one is
            // drawn. The format drops a leading zero: 0.5 becomes ".50".
            if (_shownFrameRate.Update())
                _fpsText = _shownFrameRate.PerSecond.ToString(".00");
            ImmediateGui.Label(new(480f, 10f, 150f, 100f), _fpsText, BigText);
        }
        if (_showStat)
        {
            foreach (StatInfo info in _statInfos)
                ImmediateGui.Label(info.rect, info.text, StatText);
        }
        if (_showServerTime)
        {
            // The server's time is taken as seconds since 1970 in UTC and shown in the device's
            // own time zone.
            DateTime time = DateTime.UnixEpoch.AddSeconds(TimeUtil.Server.GetServerGMTTime()).ToLocalTime();
            ImmediateGui.Label(new(400f, 40f, 500f, 200f), time.ToString(), BigText);
        }
        if (!ClientHost.Instance.isNetWork && ImmediateGui.Button(new(100f, 100f, 100f, 50f), "Next"))
            ScriptFunction.Call("NextMap");
    }
}
