using Client.Core;
using Client.Diagnostics;
using Client.Tests.App;
using Client.Tests.Lua;
using Engine;
using Engine.Input;

namespace Client.Tests.Diagnostics;

public sealed class VXDebugTests : IDisposable
{
    private const string Listen = "heard = '' function OnEngineLog(kind, text) heard = heard .. kind .. text:match('^%C*') .. '|' end";

    private readonly World _world = new();
    private readonly ScriptHost _scripts = new();

    public VXDebugTests()
    {
        SleepingEntry.Add().GameObject.SetActive(false);
        new GameObject("debug").AddComponent<VXDebug>();
        _scripts.Run(Listen);
        Log.Info("clears what others have left");
        _scripts.Run("OnEngineLog, heard = nil, ''");
    }

    public void Dispose()
    {
        _world.Dispose();
        _scripts.Dispose();
    }

    [Fact]
    public void ScriptsHearTheLogInOrderAlsoWhatCameBeforeThem()
    {
        Log.Info("first");
        Log.Warning("second");
        Log.Error("Unable to find shaders used for the terrain engine.");
        _scripts.Run(Listen);
        Assert.Equal("", _scripts.Run("return heard"));
        Log.Exception(new InvalidDataException("bad"));
        Assert.Equal(
            "3first|2second|2Unable to find shaders used for the terrain engine.|4InvalidDataException: bad|4System.IO.InvalidDataException: bad|",
            _scripts.Run("return heard"));
    }

    [Fact]
    public void BacklogForgetsItsOldestAndFaultyListenersDontHearThemselves()
    {
        for (int i = 1; i <= 5000; i++)
            Log.Info($"{i}");
        _scripts.Run("count = 0 function OnEngineLog(kind, text) count = count + 1 first = first or text error('again') end");
        Log.Info("last");
        Assert.Equal("1000 4002", _scripts.Run("return count .. ' ' .. first"));
    }

    [Fact]
    public void ScriptsGetSecretsAndTheLogFileGetsWhatTheScriptsSayOfThem()
    {
        _scripts.Run("heard = '' function OnEngineLog(kind, text) heard = heard .. text .. '|' Debug.LogInfo('heard ' .. #text) end");
        List<string> file = [];
        void Write(string message, string stackTrace, LogKind kind) => file.Add(message);
        CommonUtil.AddLogCallback(Write);
        Log.Secret(LogKind.Log, "token=", "abc");
        CommonUtil.RemoveLogCallback(Write);
        Assert.Equal("token=abc|", _scripts.Run("return heard"));
        Assert.Equal(["token=...", "[info] heard 9"], file);
    }

    [Theory]
    [InlineData(KeyCode.LeftShift, "1")]
    [InlineData(KeyCode.RightShift, "0")]
    public void LeftShiftAndBackQuoteOpenTheConsole(KeyCode shift, string expected)
    {
        _scripts.Run("opened = 0 function ToggleDebugConsole() opened = opened + 1 end");
        UserInput.Feed(InputEvent.KeyDown(shift));
        UserInput.Feed(InputEvent.KeyDown(KeyCode.BackQuote));
        _world.RunFrame(0.1f);
        _world.RunFrame(0.1f);
        Assert.Equal(expected, _scripts.Run("return opened"));
        UserInput.Feed(InputEvent.KeyUp(shift));
        UserInput.Feed(InputEvent.KeyUp(KeyCode.BackQuote));
        _world.RunFrame(0.1f);
    }

    [Fact]
    public void ScriptsReachItsSwitch()
        => Assert.Equal("false true", _scripts.Run("""
            VXDebug.init()
            local debug = VXDebug.get_Instance()
            local before = debug:get_IsClientMove()
            debug:set_IsClientMove(true)
            return tostring(before) .. ' ' .. tostring(VXDebug.get_Instance():get_IsClientMove())
            """));
}
