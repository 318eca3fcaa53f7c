using System.Collections;
using System.Globalization;
using Client.Chat.Voice;
using Client.Diagnostics;
using Client.Input;
using Client.Lua;
using Client.Net.Session;
using Client.Res.Bundles;
using Client.Script;
using Client.Settings;
using Client.UI;
using Client.Update.Panels;
using Client.Update.Program;
using Engine;
using Engine.Assets;
using Engine.Device;
using Engine.Movies;
using Engine.UI.Elements;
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

    private static string? _scriptAfterStart;

    /// <summary>Names a script that runs once, right after the game has started; for automatic runs.</summary>
    public static void RunAfterStart(string file) => _scriptAfterStart = file;

    private IEnumerator WatchStartup()
    {
        Routine startup = StartRoutine(StartupRoutine());
        yield return startup;
        if (startup.Error is { } error && !_gameStarted)
            StopStartup($"{error.GetType().Name}: {error.Message}");
    }

    private IEnumerator StartupRoutine()
    {
        yield return GameUpdater.DownloadPlatformConfig();
        yield return GameUpdater.CheckReviewIpRule();

        enterMiniGame = isIosReview && UseMiniGame;
        PlayTitleMovie();
        if (!enterMiniGame)
            Instantiate("eui/prefab/ipad_bg_root", parent: null);
        yield return ShowHealthNotice();

        int sleepRequest = SystemSettingRefresher.Instance.AddRequest();
        SystemSettingRefresher.Instance.SetRequest(sleepRequest, SleepPriority, Screen.NeverSleep);
        yield return null;

        if (!NoResourceUpdate && !NoProgramUpdate)
        {
            yield return VersionRuleRoutine();
            yield return UpdateFlow.Instance.RunUpdate();
        }
        yield return null;
        yield return null;

        ReleaseSleepRequestLater(sleepRequest);
        yield return LuaStartRoutine();
        if (!_gameStarted)
            yield break;
        CallScript("SendLogPoint", 1);
        CallScript("SendLogPoint", 2);
        if (!enterMiniGame)
            GUIRoot.EUIClickExtendCreate();
        ShakeDetector.Init();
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

    private IEnumerator ShowHealthNotice()
    {
        if (proxySDK == SdkProxyChannel.Channel8) // its stores show a notice of their own
        {
            if (!enterMiniGame)
                CreateGameUpdateBackgroundDialog();
            yield break;
        }
        GameObject? notice = Instantiate("eui/prefab/uilogin_health_v2", GUIRoot.GetEUIRootObj());
        if (notice.Exists() && PlatformConfig.GetConfig("banhao_info") is { } info
            && notice.Transform.Find("tests/text_banhao")?.GetComponent<Text>() is { } text)
            text.Content = info.Value;
        if (enterMiniGame)
            yield break;
        CreateGameUpdateBackgroundDialog();
        ShowGameUpdateBackgroundDialog(false);
        yield return Wait.Seconds(_healthNoticeTime);
        if (notice.Exists())
            notice.Destroy();
        ShowGameUpdateBackgroundDialog(true);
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
        bool goesToStore = false;
        if (local < PatchVersion.Parse(rule.Attribute("min_ver")?.Value ?? ""))
        {
            string text = UpdateFlow.Instance.GetText("auto update not supported, please update manually");
            yield return UpdateMessageBox.Pop(text, MsgBoxType.None);
            goesToStore = true;
        }
        else if (local < PatchVersion.Parse(rule.Attribute("cur_ver")?.Value ?? ""))
        {
            UpdateMessageBoxRecord answer = new();
            yield return UpdateMessageBox.Pop(UpdateFlow.Instance.GetText("has new version and go"), MsgBoxType.YesNo, answer);
            goesToStore = answer.value == MsgBoxResult.Yes;
        }
        if (goesToStore)
        {
            Browser.Open(rule.Attribute("url")?.Value ?? "");
            yield return Wait.Seconds(float.MaxValue);
        }
        yield return null;
    }

    private IEnumerator LuaStartRoutine()
    {
        BundleFileLoader.SetCreateImmediateThreshold(CreateImmediateThreshold);
        LogTime("After Update: ");
        UIEvaluation.EvaluationMode = IsEvaluation();
        if (!GameCore.Instance.Init())
        {
            Log.Error("Failed to initialize game");
            StopStartup($"{GameCore.Instance.FaultyPackage}: the package is missing or damaged.\nPlease install the game again, or put the file back.");
            yield break;
        }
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
        GameUtil.Register(L);
        int top = lua_gettop(L);
        if (DoString(L, "return require [[preload]]") != 0)
        {
            StopStartup($"The script \"preload\" below {LuaPath} can't be loaded.", LuaNativeApi.ToString(L, -1));
            lua_settop(L, top);
            yield break;
        }
        for (bool isPreloaded = false; !isPreloaded;)
        {
            lua_pushvalue(L, top + 1);
            if (!state.PCall(0, 1))
            {
                StopStartup("The script \"preload\" has failed.", LuaNativeApi.ToString(L, -1));
                lua_settop(L, top);
                yield break;
            }
            isPreloaded = lua_toboolean(L, -1);
            Pop(L, 1);
            if (isPreloaded)
                lua_settop(L, top);
            yield return null;
        }

        LogTime("After preload: ");
        if (!HandOverSwitches(state))
            yield break;
        yield return null;

        if (!IsCgEditor)
            CallScript(enterMiniGame ? "StartMiniGame" : "StartGame");
        if (IsAutoTest)
            _ = Autorel.Instance;
        _gameStarted = true;
        LogTime("After init game over: ");
        if (_scriptAfterStart is { } script)
            RunFile(state, script);
    }

    private bool HandOverSwitches(LuaState state)
    {
        nint L = state.GetL();
        GetGlobal(L, "SetUserName");
        PushString(L, UserName);
        PushString(L, Password);
        PushString(L, ServerIP);
        lua_pushinteger(L, ServerPort);
        state.Call(4);
        CallScript("SetCreateConsole", CreateConsole);
        CallScript("SetOffline", IsOffline);
        CallScript("SetSelectPrivateServiceEditor", isSelectPrivateService);
        CallScript("SetIsNetwork", isNetWork);
        CallScript("SetAutoUITest", IsAutoTest);
        CallScript("SetBeta", IsBeta);
        CallScript("SetEnableLuaPrint", EnableLuaPrint);
        CallScript("SetSkillEditor", IsSkillEditor);
        CallScript("SetUseExpansionPack", UseExpansionPack);
        CallScript("SetCustomRes", CustomRes);
        CallScript("SetHideUpdate", hideUpdate);
        CallScript("SetHideVersion", hideVersion);
        return ReadScriptList(state, "GetGameDataSendFilter", L =>
            {
                int type = lua_tointeger(L, -1);
                VXGameSession.GameDataSendFilterList[type] = type;
            })
            && ReadScriptList(state, "GetDontReleaseResPath", L => ResourceCache.AddDontReleaseResPath(LuaNativeApi.ToString(L, -1) ?? ""));
    }

    /// <summary>Calls a script function that returns a list, and takes its items from the top of the stack.</summary>
    private bool ReadScriptList(LuaState state, string function, Action<nint> takeItem)
    {
        nint L = state.GetL();
        int top = lua_gettop(L);
        GetGlobal(L, function);
        bool succeeded = state.PCall(0, 1);
        if (succeeded)
        {
            for (int i = 1, count = TableLength(L, -1); i <= count; i++)
            {
                lua_rawgeti(L, -1, i);
                takeItem(L);
                Pop(L, 1);
            }
        }
        else
            StopStartup($"The script function {function} is missing or has failed.", LuaNativeApi.ToString(L, -1));
        lua_settop(L, top);
        return succeeded;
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
        => StartRoutine(RunAfterDelay(SleepDelay, () => SystemSettingRefresher.Instance.RemoveRequest(id)));

    private static IEnumerator RunAfterDelay(float seconds, Action action)
    {
        yield return Wait.Seconds(seconds);
        action();
    }

    /// <summary>The game can't start: says why, on the screen too, since the player sees no log.</summary>
    /// <param name="reason">What is wrong and with which file.</param>
    /// <param name="details">For whoever mends it.</param>
    private void StopStartup(string reason, string? details = null)
    {
        Log.Error($"The game can't start. {reason}\n{details}");
        string firstLines = string.Join('\n', (details ?? "").Split('\n').Take(2));
        StartRoutine(ShowStartupFault($"{reason}\n{firstLines}"));
    }

    private static IEnumerator ShowStartupFault(string reason)
    {
        MessagePanel panel = MessagePanel.Show("The game can't start", reason, "Quit");
        while (panel.Answer is null)
            yield return null;
        ExitGame();
    }

    private static GameObject? Instantiate(string path, GameObject? parent)
    {
        if (BuiltInResources.Load<GameObject>(path) is { } template)
            return template.Clone(parent?.Transform);
        Log.Error($"the built-in resource \"{path}\" is missing");
        return null;
    }

    private static void LogTime(string text) => Log.Info(text + Clock.RealTime.ToString(CultureInfo.InvariantCulture));
}
