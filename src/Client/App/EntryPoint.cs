using Client.Core;
using Client.Core.Threads;
using Client.Diagnostics;
using Client.Lua;
using Client.Res.Bundles;
using Client.Res.Files;
using Client.Script;
using Client.Sdk;
using Client.Sdk.Channels;
using Client.Settings;
using Client.Timers;
using Client.Update.Program;
using Client.Update;
using Client.Worlds.Ground;
using Engine;
using Engine.Device;

namespace Client.App;

/// <summary>Starts the client and drives it. One stands in the start scene and lives for the whole run.</summary>
public sealed partial class EntryPoint : ScriptComponent
{
    /// <summary>The resolutions that the interface was drawn for.</summary>
    public static readonly Vector2[] screensize = [new(1920f, 1080f), new(1280f, 720f)];

    /// <summary>Seconds since the start, at the start of the frame. Stands still while the tick is off.</summary>
    public static float CurTime;

    /// <summary>Seconds that the last frame took.</summary>
    public static float DeltaTime;

    /// <summary>Frames per second, over the last second.</summary>
    public static float curFpsNum;
    public static bool isNeedUpdateWirelessNetwork = true;
    public static string? DebugString;

    /// <summary>Everything per frame waits for this: the scripts have started the game.</summary>
    private bool _gameStarted;

    public static EntryPoint Instance { get; internal set; } = null!;

    public override void OnCreate()
    {
        Instance = this;
        _releaseAllFlag = false;
        if (DebugFlag)
            ResourceCache.debugLoading = true;
        CreateLuaState();
        GameObject.SurvivesSceneLoads = true;
        try
        {
            ReadStartupFiles();
            InitPaths();
        }
        catch (StartupFileException error)
        {
            StopStartup(error.Message);
            return;
        }
        VXLogFile.Touch();
        ResRecordLog.Touch();
        VXDebug.init();
        NativeEngineCallbacks.Init();
        MainThreadTask.Init();

        double now = GroundProbe.GetTime();
        UpdateFlowState.SetLastTickTime(now);
        UpdateFlowState.SetResumeTime(now - ResumeHeadStart);
        GameObject.GetOrAddComponent<UploadPhoto>();
        StartRoutine(WatchStartup());
    }

    public override void OnStart()
    {
        NVTAnalytics.Start();
        NVTAnalytics.SetLogEnabled(IsOffline);
        InitChannelSdk();
        SystemInfoBridge.GetNotchInfo();
        TimerService.RegisterOwner(_globalTimer, GameObject);
        TimerService.RegisterOwner(_lateGlobalTimer, GameObject);
    }

    public SdkProxyChannel GetProxySDK() => proxySDK;

    /// <summary>Changes the channel and sets its SDK up.</summary>
    public void SetProxySDK(SdkProxyChannel channel)
    {
        proxySDK = channel;
        InitChannelSdk();
    }

    public bool IsEvaluation() => ForceEvaluation || GameUpdater.GetEvaluationMode();

    public bool IsEvaluationUpdate() => GameUpdater.GetEvaluationUpdate();

    public bool IsNoResourceUpdate() => NoResourceUpdate || SepFile;

    public bool IsForceGuest() => ForceGuest;

    /// <summary>Asks the program to end after this frame.</summary>
    public static void ExitGame() => World.Current.Quit();

    private static void CreateLuaState()
    {
        NativeEngineCallbacks.ClearLuaState();
        LuaState state = new();
        LuaStateHolder.state = state;
        NativeEngineCallbacks.SetupLuaState(state.GetL());
        state.BindAll();
        LuaHelper.CreateUserdataCache(state.GetL());
        GameUtil.Register(state.GetL());
    }

    private void InitChannelSdk()
    {
        if (!DeviceInfo.IsMobile)
            return;
        SDKProxy.ResetInterface();
        if (SDKProxy.GetSdkInterface() is not { } sdk)
            return;
        sdk.Init();
        switch (proxySDK)
        {
            case SdkProxyChannel.Rquell:
                Log.Info("init rquell sdk");
                RQSDKCallback.InitSdkCallBack();
                break;
            case SdkProxyChannel.Oz:
                OZSDKCallback.InitSdkCallBack();
                break;
            case SdkProxyChannel.Zephwyn or SdkProxyChannel.Kiro:
                Log.Info("init zephwyn sdk");
                ZephSDKCallback.InitSdkCallBack();
                KiroSDKCallback.InitSdkCallBack();
                break;
        }
    }
}
