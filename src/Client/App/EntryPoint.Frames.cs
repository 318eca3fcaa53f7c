/*
 * Drives the running game from the engine's callbacks. OnFrame updates the frame rate and the
 * network clock even during start-up, but checks the screen size and ticks the timers, GameCore
 * and the scripts only once _gameStarted is set. OnLateFrame follows with GameCore, the scripts
 * and the timers again. When ReleasesAll is set, a frame of the started game runs ReleaseAll
 * instead of its ticks, and that goes through OnQuit too.
 */
using Client.Core.Threads;
using Client.Diagnostics;
using Client.Input;
using Client.Lua;
using Client.Res.Bundles;
using Client.Timers;
using Client.Update.Program;
using Client.Worlds.Ground;
using Engine.Assets;
using Engine.Device;

namespace Client.App;

/// <remarks>The frame loop of the game.</remarks>
public sealed partial class EntryPoint
{
    /// <summary>Puts the last resume into the past, so that a fresh start doesn't count as one.</summary>
    private const double ResumeHeadStart = 10.0;

    private readonly ScreenClickHandler _clicks = new();
    private bool _isDebugTouchDown;
    /// <summary>
    /// Negative until the first check has measured a size.
    /// </summary>
    private (int Width, int Height) _lastScreenSize = (-1, -1);

    public override void OnFrame()
    {
        FrameRateCounter.OfGame.Update();
        UpdateNetworkClock();
        if (!_gameStarted)
            return;
        if (ReleasesAll)
        {
            ReleaseAll();
            return;
        }
        try
        {
            CheckScreenSize();
        }
        catch (Exception error)
        {
            LogWithScripts(error);
        }
        if (!IsTickOn)
            return;
        // Guarded apart from the size check, so that an error there doesn't cost the game its
        // tick. An error here is logged, and the next frame ticks again.
        try
        {
            TickGame();
        }
        catch (Exception error)
        {
            LogWithScripts(error);
        }
    }

    public override void OnLateFrame()
    {
        if (!_gameStarted || LuaStateHolder.state is null)
            return;
        // GameCore moves the camera here, so the scripts' late tick and the late timers run after
        // it.
        GameCore.Instance.LateTick(GameTime.FrameTime);
        ScriptFunction.Call("LateTickGame", GameTime.FrameTime);
        GlobalTimers.Instance.LateTick();
    }

    /// <remarks>Also before the game has started.</remarks>
    public override void OnFixedStep() => GameCore.Instance.FixedTick(Clock.FixedStep);

    public override void OnPause(bool isPaused)
    {
        if (_gameStarted)
            ScriptFunction.Call("OnApplicationPause", isPaused);
    }

    public override void OnQuit()
    {
        try
        {
            if (_gameStarted)
                ScriptFunction.Call("OnApplicationQuit");
        }
        finally
        {
            // Runs even when the scripts' quit handler throws.
            MainThreadTask.Release();
        }
    }

    /// <summary>While loading is slowed down for debugging, lets one more resource load each time a finger or the mouse is lifted.</summary>
    public void OnDebugTouch()
    {
        bool isDown = TouchInput.GetMouseButton(0) || TouchInput.touchCount > 0;
        // Counts the moment of letting go: down at the last call, up at this one. A finger held
        // for ten frames frees one load, not ten.
        if (_isDebugTouchDown && !isDown)
            ResourceCache.debugStepLatch = false;
        _isDebugTouchDown = isDown;
    }

    /// <summary>Receives a message of the device; the scripts hear of the key in another way.</summary>
    public void OnReturnBtnDown() { }

    /// <inheritdoc cref="OnReturnBtnDown"/>
    public void OnHomeBtnDown() { }

    private void TickGame()
    {
        // Comes first, because the ticks below are given GameTime.FrameTime.
        GameTime.Set(Clock.ExactTime, Clock.FrameTime);
        if (DebugFlag)
            OnDebugTouch();
        _clicks.Tick();
        GlobalTimers.Instance.Tick();
        GameCore.Instance.Tick(GameTime.FrameTime);
        ScriptFunction.Call("TickGame", GameTime.FrameTime);
    }

    private static void UpdateNetworkClock()
    {
        double now = GroundProbe.GetTime();
        // Must compare before the last tick is overwritten, or the gap would be 0. A gap longer
        // than SuspendedAfter counts as a resume.
        if (now - UpdateFlowState.GetLastTickTime() > UpdateFlowState.SuspendedAfter)
            UpdateFlowState.SetResumeTime(now);
        UpdateFlowState.SetLastTickTime(now);
        if (UpdateFlowState.FollowsNetwork)
            UpdateFlowState.SetOnCarrierNetwork(DeviceInfo.Network == NetworkReach.CarrierData);
    }

    private void CheckScreenSize()
    {
        (int Width, int Height) old = _lastScreenSize, size = (Screen.Width, Screen.Height);
        if (size == old)
            return;
        // Stored before the scripts are called, so a change is reported once even if their handler
        // fails. The first check only replaces (-1, -1). A later turn from 1080 x 1920 to 1920 x
        // 1080 passes 1080, 1920, 1920, 1080.
        _lastScreenSize = size;
        if (old.Width < 0 || old.Height < 0)
            return;
        if (!ScriptFunction.Exists("OnScreenSizeChange"))
            return;
        using ScriptAnswer answer = ScriptFunction.Ask("OnScreenSizeChange", old.Width, old.Height, size.Width, size.Height);
        if (!answer.IsGiven)
            Log.Error("failed to call OnScreenSizeChange: " + answer.Error);
    }

    private void ReleaseAll()
    {
        // Comes first, while the game object and the cached resources are still there for the
        // scripts' quit handler.
        OnQuit();
        GameObject.Destroy();
        ResourceCache.Clear();
        GC.Collect();
        UnusedAssets.Unload();
        GC.Collect();
    }

    /// <summary>Logs an error together with what the scripts were doing.</summary>
    private static void LogWithScripts(Exception error)
        => Log.Error(LuaHelper.GetTraceback(LuaStateHolder.state!.GetL(), error.ToString()));
}
