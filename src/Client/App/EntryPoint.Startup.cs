using System.Collections;
using Client.Cameras;
using Client.Chat.Markup;
using Client.Chat.Voice;
using Client.Diagnostics;
using Client.Input;
using Client.Lua;
using Client.Net.Protocols;
using Client.Net.Session;
using Client.Res.Bundles;
using Client.Sdk.Analytics;
using Client.Settings;
using Client.UI;
using Client.UI.Texts;
using Client.Update.Panels;
using Client.Update.Program;
using Client.Update.Resources;
using Engine.Assets;
using Engine.Device;
using Engine.Movies;
using HLVEngine.Patcher;
using static Client.Lua.LuaNativeApi;

namespace Client.App;

/// <remarks>From the fresh entry component to the running game.</remarks>
public sealed partial class EntryPoint
{
    private const string LaunchedPreference = "HasLaunched";
    private const string TitleMovie = "title.mp4";

    /// <summary>Wins over what anyone else wants of the screen.</summary>
    private const int SleepPriority = 20000;

    /// <summary>Seconds after the start of the game until the screen may sleep again.</summary>
    private const float SleepDelay = 30f;

    /// <summary>Bytes. Bundle files up to this size are made from memory at once.</summary>
    private const int CreateImmediateThreshold = 102400;

    private static State Running => World.Current.System<State>();

    /// <summary>Names a script that runs once, right after the game has started; for automatic runs.</summary>
    public static void RunAfterStart(string file) => Running.ScriptAfterStart = file;

    /// <summary>Names a scene for developers, which opens in place of the game once everything is there.</summary>
    public static void OpenAfterStart(string scene) => Running.ToolScene = scene;

    /// <summary>Names the port of the server beside the game, which may change. It counts where the scene names none.</summary>
    public static void ConnectTo(int port)
    {
        Running.LocalPort = port;
        if (Instance.ServerPort == 0 && ScriptFunction.Exists("SetServerPort"))
            ScriptFunction.Call("SetServerPort", port);
    }

    /// <summary>Names the web server that runs beside the game, as host:port. Empty: it is over, and whoever answers there is somebody else.</summary>
    public static void UpdateFrom(string address)
    {
        (Instance.ConfigServer, Instance.serverWebUrl) = (address, address.Length > 0 ? $"http://{address}" : "");
        GameUpdater.AwaitsServer = false;
    }

    private IEnumerator WatchStartup()
    {
        Routine startup = StartRoutine(StartupRoutine());
        yield return startup;
        if (startup.Error is { } error && !_gameStarted)
            StopStartup($"{error.GetType().Name}: {error.Message}");
    }

    private IEnumerator StartupRoutine()
    {
        StepResult<UpdateOutcome> config = new();
        yield return GameUpdater.DownloadPlatformConfig(config);
        yield return GameUpdater.CheckReviewIpRule();

        enterMiniGame = isIosReview && UseMiniGame;
        PlayTitleMovie();
        if (!enterMiniGame)
            UpdateUiLoader.Instantiate("eui/prefab/ipad_bg_root", parent: null);
        Routine? notice = ShowHealthNotice();

        int sleepRequest = SystemSettingRefresher.Instance.AddRequest();
        SystemSettingRefresher.Instance.SetRequest(sleepRequest, SleepPriority, Screen.NeverSleep);
        yield return null;

        if (!NoResourceUpdate && !NoProgramUpdate && config.value != UpdateOutcome.Failed)
        {
            yield return VersionRuleRoutine();
            yield return UpdateFlow.Instance.RunUpdate();
        }
        yield return null;
        yield return null;

        ReleaseSleepRequestLater(sleepRequest);
        yield return LuaStartRoutine(notice);
        if (!_gameStarted)
            yield break;
        ScriptFunction.Call("SendLogPoint", 1);
        ScriptFunction.Call("SendLogPoint", 2);
        if (!enterMiniGame)
            GUIRoot.EUIClickExtendCreate();
        ShakeDetector.Init();
        _clicks.Dragged += static displacement =>
        {
            MainCamera.Instance.camThirdView.OnSetTouchDeltaX(displacement.X);
            MainCamera.Instance.camThirdView.OnSetTouchDeltaY(displacement.Y);
        };
    }

    /// <summary>Plays the movie once in the life of an installation. Store reviewers don't see it.</summary>
    private void PlayTitleMovie()
    {
        if (isIosReview || Preferences.GetInt(LaunchedPreference) == 1)
            return;
        Preferences.SetInt(LaunchedPreference, 1); // first: a crash in the movie must not come back at each start
        if (!FullScreenMovie.Play(TitleMovie, Color.Black, keepsAspect: true))
            Log.Error(TitleMovie);
    }

    /// <returns>Ends with the notice; none where nobody waits for it.</returns>
    private Routine? ShowHealthNotice()
    {
        bool hasNotice = proxySDK != SdkProxyChannel.Korea; // its stores show a notice of their own
        if (hasNotice && !enterMiniGame)
            return StartRoutine(HealthNotice.Show(_healthNoticeTime));
        if (hasNotice)
            HealthNotice.Open();
        else if (!enterMiniGame)
            UpdateBackground.Create();
        return null;
    }

    /// <summary>Stops a client that is too old, and offers a newer one to the others.</summary>
    private static IEnumerator VersionRuleRoutine()
    {
        if (PlatformConfig.GetConfig("version_rule") is not { } rule)
        {
            yield return null;
            yield break;
        }
        PatchVersion local = UpdateProgressView.GetResBaseVersion();
        UpdateFlow flow = UpdateFlow.Instance;
        bool isTooOld = local < PatchVersion.Parse(rule.Attribute("min_ver")?.Value ?? "");
        StepResult<MsgBoxResult> answer = new();
        if (isTooOld)
            yield return UpdateMessageBox.Pop(flow.GetText("auto update not supported, please update manually"), MsgBoxType.OK);
        else if (local < PatchVersion.Parse(rule.Attribute("cur_ver")?.Value ?? ""))
            yield return UpdateMessageBox.Pop(flow.GetText("has new version and go"), MsgBoxType.YesNo, answer);
        if (isTooOld || answer.value == MsgBoxResult.Yes)
        {
            StepResult<UpdateOutcome> page = new();
            yield return GameUpdater.OpenPage(rule.Attribute("url")?.Value ?? "", page);
            yield return flow.StopAt(page.reason!, canPlayOn: !isTooOld);
        }
        yield return null;
    }

    /// <param name="notice">What the player is still to see before the game starts; none: nothing.</param>
    private IEnumerator LuaStartRoutine(Routine? notice)
    {
        BundleFileLoader.SetCreateImmediateThreshold(CreateImmediateThreshold);
        LogTime("After Update: ");
        Fraylo.Start();
        UIEvaluation.EvaluationMode = GameUpdater.IsEvaluation();
        if (!GameCore.Instance.Init())
        {
            Log.Error("Failed to initialize game");
            StopStartup($"{GamePackages.Faulty}: the package is missing or damaged.\nPlease install the game again, or put the file back.");
            yield break;
        }
        if (GameUpdater.GetPreviewSwitch() && !GamePackages.IsPreview && !hideUpdate)
            yield return UpdateMessageBox.Pop(UpdateFlow.Instance.GetText("preview can't be opened"), MsgBoxType.OK);
        yield return null;

        HtmlTextSetup.Init();
        _ = VoxmChat.Instance;
        LuaHelper.SetLuaRoot(LuaPath!);
        LuaState state = LuaStateHolder.state!;
        if (!state.Start())
        {
            StopStartup($"The scripts below {LuaPath} can't start: their first modules Types.Vector2, Types.Vector3 and Types.Rect are missing or damaged.");
            yield break;
        }
        yield return null;

        nint L = state.GetL();
        SetLuaConfigTable();
        bool isLoaded = DoString(L, "return require [[preload]]") == 0;
        LuaFunctionRef? preload = LuaFunctionRef.FromArgument(L, -1);
        string? fault = isLoaded ? null : LuaNativeApi.ToString(L, -1);
        Pop(L, 1);
        if (preload is null)
        {
            StopStartup($"The script \"preload\" below {LuaPath} can't be loaded.", fault);
            yield break;
        }
        for (bool isPreloaded = false; !isPreloaded;)
        {
            using (ScriptAnswer answer = preload.Ask())
            {
                if (!answer.IsGiven)
                {
                    StopStartup($"The script \"preload\" has failed.", answer.Error);
                    yield break;
                }
                isPreloaded = answer.Flag();
            }
            yield return null;
        }
        preload.Release();

        LogTime("After preload: ");
        if (!HandOverSwitches())
            yield break;
        yield return notice;

        if (Running.ToolScene is { } scene)
            World.Current.LoadScene(scene);
        else if (!IsCgEditor)
            ScriptFunction.Call(enterMiniGame ? "StartMiniGame" : "StartGame");
        if (IsAutoTest)
            _ = Autorel.Instance;
        _gameStarted = true;
        LogTime("After init game over: ");
        if (Running.ScriptAfterStart is { } script)
            RunFile(state, script);
    }

    private bool HandOverSwitches()
    {
        (string? password, int port) = ServerPort == 0
            ? (FirstPassword.In(ServerIdentity.FolderBesideGame) ?? Password, Running.LocalPort) // no other server may learn that password
            : (Password, ServerPort);
        ScriptFunction.Call("SetUserName", UserName, password, ServerIP, port);
        ScriptFunction.Call("SetCreateConsole", CreateConsole);
        ScriptFunction.Call("SetOffline", IsOffline);
        ScriptFunction.Call("SetSelectPrivateServiceEditor", isSelectPrivateService);
        ScriptFunction.Call("SetIsNetwork", isNetWork);
        ScriptFunction.Call("SetAutoUITest", IsAutoTest);
        ScriptFunction.Call("SetBeta", IsBeta);
        ScriptFunction.Call("SetEnableLuaPrint", EnableLuaPrint);
        ScriptFunction.Call("SetSkillEditor", IsSkillEditor);
        ScriptFunction.Call("SetUseExpansionPack", UseExpansionPack);
        ScriptFunction.Call("SetCustomRes", CustomRes);
        ScriptFunction.Call("SetHideUpdate", hideUpdate);
        ScriptFunction.Call("SetHideVersion", hideVersion);
        return ReadScriptList("GetGameDataSendFilter", L => lua_tointeger(L, -1), type => VXGameSession.GameDataSendFilterList[type] = type)
            && ReadScriptList("GetDontReleaseResPath", L => LuaNativeApi.ToString(L, -1) ?? "", ResourceCache.AddDontReleaseResPath);
    }

    /// <summary>Takes the items of a list that a script function returns.</summary>
    private bool ReadScriptList<T>(string function, Func<nint, T> read, Action<T> take)
    {
        using ScriptAnswer answer = ScriptFunction.Ask(function);
        if (answer.IsGiven)
            Array.ForEach(answer.List(read), take);
        else
            StopStartup($"The script function {function} is missing or has failed.", answer.Error);
        return answer.IsGiven;
    }

    private static void RunFile(LuaState state, string file)
    {
        nint L = state.GetL();
        if (luaL_loadfile(L, file) == 0)
            state.Call(0);
        else
        {
            Log.Error(LuaNativeApi.ToString(L, -1) ?? file);
            Pop(L, 1);
        }
    }

    private void ReleaseSleepRequestLater(int id)
        => StartRoutine(Wait.Then(SleepDelay, () => SystemSettingRefresher.Instance.RemoveRequest(id)));

    /// <summary>The game can't start: says why, on the screen too, since the player sees no log.</summary>
    /// <param name="reason">What is wrong and with which file.</param>
    /// <param name="details">For whoever mends it.</param>
    private void StopStartup(FormattableString reason, string? details = null)
    {
        Log.Error($"The game can't start. {reason}\n{details}");
        string firstLines = string.Join('\n', (details ?? "").Split('\n').Take(2));
        StartRoutine(ShowStartupFault($"{Translation.Format(reason)}\n{firstLines}"));
    }

    private static IEnumerator ShowStartupFault(string reason)
    {
        MessagePanel panel = MessagePanel.Show("The game can't start", reason, "Quit");
        while (panel.Answer is null)
            yield return null;
        ExitGame();
    }

    private static void LogTime(string text) => Log.Warning(text + Clock.RealTime.ToString());

    private sealed class State : WorldSystem
    {
        public string? ScriptAfterStart, ToolScene;
        public int LocalPort;
        public LuaState? Scripts;

        public override void ShutDown() => Scripts?.Dispose();
    }
}
