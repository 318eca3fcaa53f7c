using System.Collections;
using System.Diagnostics;
using System.Xml.Linq;
using Client.Lua;
using Client.Net.Buffers;
using Client.Net.Protocols;
using Client.Net.Session;
using Client.Settings;
using Client.Timers;
using Client.Update.Program;

namespace Client.Script;

/// <remarks>What scripts do with messages of the game server, beside sending and receiving them.</remarks>
public static partial class GameUtil
{
    /// <summary>Reads a game-data command and calls the scripts' handler for it.</summary>
    /// <param name="L">The Lua thread.</param>
    /// <param name="message">A message, or its stream behind the frame's header. It is let go afterwards.</param>
    [ScriptFunction(IsLenient = true)]
    public static void OnPrtc_GameDataSend(nint L, object message)
    {
        OctetsStream stream = message is CommonData data ? data.GetData() : StreamOf(message);
        try
        {
            HandleGameData(L, stream.unmarshal_Span(), stream.ReceiveTime);
        }
        catch (Exception error) when (error is OctetsException or EndOfStreamException)
        {
            Log.Error($"a game-data command can't be read: {error.Message}");
        }
        LuaHelper.RemoveObject(LuaNativeApi.lua_touserdata(L, 1));
    }

    /// <summary>Sets the server's clock: when its answer came, 0 for now, and what it said.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void OnDealServerDataSend(double receiveTime, double serverTime) => TimeUtil.Server.OnServerTime(receiveTime, serverTime, flag: 0);

    /// <summary>The bytes of a message, not a copy.</summary>
    [ScriptFunction(IsLenient = true)]
    public static OctetsStream GetProtoStream(CommonData message) => message.GetData();

    [ScriptFunction]
    public static bool IsConnect() => VXGameSession.Instance.IsConnected;

    /// <summary>The list of servers as a text, or nil.</summary>
    [ScriptFunction]
    public static string? GetServerList() => DirClient.Instance.GetServerList();

    [ScriptFunction]
    public static string? GetDirVersion() => DirClient.Instance.GetDirVersion();

    /// <summary>Asks the directory for its news. If a function follows, it hears whether there was an answer within some seconds.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void RefreshDir(nint L, float patience)
        => ClientHost.Instance.StartRoutine(RefreshDirTask(patience, LuaFunctionRef.FromArgument(L, 2)));

    /// <summary>Begins to count commands and the time that they take, or writes the figures to a file.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void ProtocolStatistic(bool isOn) => GameDataStatistics.Instance.Switch(isOn, "prot_static.csv");

    private static void HandleGameData(nint L, ReadOnlySpan<byte> data, double receiveTime)
    {
        long start = Stopwatch.GetTimestamp();
        CommandReader fields = new(data);
        ushort command = fields.UInt16();
        if (VXGameSession.GameDataSendFilterList.ContainsKey(command))
            CallScriptParser(command, data);
        else if (command == (int)GameDataCommand.ServerTime)
            TimeUtil.Server.OnServerTime(receiveTime, fields.Double(), fields.Int32());
        else if (!GameDataHandlers.TryHandle(L, (GameDataCommand)command, fields))
            CallScriptParser(command, data);
        GameDataStatistics.Instance.Add(command, Stopwatch.GetElapsedTime(start));
    }

    /// <summary>Lets the scripts read a command themselves.</summary>
    private static void CallScriptParser(ushort command, ReadOnlySpan<byte> data)
    {
        BinaryReader reader = new(new MemoryStream(data.ToArray(), writable: false));
        reader.BaseStream.Position = sizeof(ushort);
        ScriptFunction.Call("ProcessGameDataSend", command, ScriptValue.Of(reader), 0);
    }

    private static IEnumerator RefreshDirTask(float patience, LuaFunctionRef? callback)
    {
        XElement? server = PlatformConfig.GetConfig("dir_server");
        bool hasAnswer = false;
        if (int.TryParse(server?.Attribute("port")?.Value, out int port) && port != 0)
        {
            DirClient.Connect(server.Attribute("address")?.Value ?? "", port);
            float end = Clock.RealTime + patience;
            while (!(hasAnswer = DirClient.Instance.HasReply()) && Clock.RealTime <= end)
                yield return null;
            if (!hasAnswer)
                Log.Warning("RefreshDirCoroutine time out");
        }
        callback?.CallOnce(hasAnswer);
    }
}
