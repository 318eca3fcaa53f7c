using Client.Core;
using Client.Core.Threads;
using Client.Data.Tables;
using Client.Diagnostics;
using Client.Lua;
using Client.Res.Bundles;
using Client.Res.Files;
using Client.Sdk;
using Client.Sdk.Analytics;
using Client.Settings;
using Client.Timers;
using Client.UI.Events;
using Client.Update.Program;
using Client.Worlds.Ground;

namespace Client.App;

/// <summary>Starts the client and drives it. One stands in the start scene and lives for the whole run.</summary>
public sealed partial class EntryPoint : ClientHost
{
    /// <summary>Everything per frame waits for this: the scripts have started the game.</summary>
    private bool _gameStarted;

    public override void OnCreate()
    {
        Instance = this;
        ReleasesAll = false;
        if (DebugFlag)
            ResourceCache.debugLoading = true;
        Running.Scripts = LuaState.Open();
        GameObject.SurvivesSceneLoads = true;
        GlobalTimers.Instance.SetOwner(GameObject);
        _ = DebugOverlay.Instance;
        try
        {
            ReadStartupFiles();
            InitPaths();
        }
        catch (StartupFileException error)
        {
            VXLogFile.WriteCrash(error); // there is no log yet
            StopStartup($"{error.Message}");
            return;
        }
        VXLogFile.Touch();
        ResRecordLog.Touch();
        VXDebug.init();
        NativeEngineCallbacks.Init();
        MainThreadTask.Init();
        EventSystemChecker.Check(); // is called before the scripts in each frame: the key that opens a field must not end it

        double now = GroundProbe.GetTime();
        UpdateFlowState.SetLastTickTime(now);
        UpdateFlowState.SetResumeTime(now - ResumeHeadStart);
        GameObject.GetOrAddComponent<UploadPhoto>();
        Task.Run(ConfigBinManager.Prepare);
        StartRoutine(WatchStartup());
    }

    public override void OnStart()
    {
        NVTAnalytics.Start();
        NVTAnalytics.SetLogEnabled(IsOffline);
        ChannelSdk.Start();
        SystemInfoBridge.GetNotchInfo();
        EventTracker.Start();
    }
}
