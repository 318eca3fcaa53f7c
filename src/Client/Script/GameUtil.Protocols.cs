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
using Engine;
using static Client.Lua.LuaNativeApi;
using static Client.Lua.LuaResult;

namespace Client.Script;

/// <remarks>What scripts do with messages of the game server, beside sending and receiving them.</remarks>
public static partial class GameUtil
{
    private const ushort ServerTimeCommand = 31;

    private static GameDataStatistics? _statistics; // none while nobody counts

    /// <summary>Reads a game-data command and calls the scripts' handler for it.</summary>
    /// <remarks>Takes a message, or its stream behind the frame's header. The message is let go afterwards.</remarks>
    public static int OnPrtc_GameDataSend(nint L)
    {
        object message = LuaArgument.Bound<object>(L, 1);
        (OctetsStream stream, double receiveTime) = message is CommonData data ? (data.GetData(), data.stamp.recvTime) : ((OctetsStream)message, 0);
        try
        {
            HandleGameData(L, stream.unmarshal_Span(), receiveTime);
        }
        catch (Exception error) when (error is OctetsException or EndOfStreamException)
        {
            Log.Error($"a game-data command can't be read: {error.Message}");
        }
        LuaHelper.RemoveObject(lua_touserdata(L, 1));
        return 0;
    }

    /// <summary>Sets the server's clock: when its answer came, 0 for now, and what it said.</summary>
    public static int OnDealServerDataSend(nint L)
    {
        TimeUtil.Server.OnServerTime(lua_tonumber(L, 1), lua_tonumber(L, 2), flag: 0);
        return 0;
    }

    /// <summary>The bytes of a message, not a copy.</summary>
    public static int GetProtoStream(nint L) => LuaHelper.PushObject(L, LuaArgument.Bound<CommonData>(L, 1).GetData(), nameof(OctetsStream));

    public static int IsConnect(nint L) => Give(L, VXGameSession.Instance.IsConnected);

    /// <summary>The list of servers as a text, or nil.</summary>
    public static int GetServerList(nint L) => Give(L, DirClient.Instance.GetServerList());

    public static int GetDirVersion(nint L) => Give(L, DirClient.Instance.GetDirVersion());

    /// <summary>Asks the directory for its news and tells a function whether it answered within some seconds.</summary>
    public static int RefreshDir(nint L)
    {
        float patience = ToFloat(L, 1);
        ClientHost.Instance.StartRoutine(RefreshDirTask(patience, LuaFunctionRef.FromArgument(L, 2)));
        return 0;
    }

    /// <summary>Begins to count commands and the time that they take, or writes the figures to a file.</summary>
    public static int ProtocolStatistic(nint L)
    {
        if (lua_toboolean(L, 1))
            _statistics = new();
        else if (_statistics is { } statistics)
        {
            _statistics = null;
            statistics.Write("prot_static.csv");
        }
        return 0;
    }

    private static void HandleGameData(nint L, ReadOnlySpan<byte> data, double receiveTime)
    {
        long start = Stopwatch.GetTimestamp();
        CommandReader fields = new(data);
        ushort command = fields.UInt16();
        if (VXGameSession.GameDataSendFilterList.ContainsKey(command))
            CallScriptParser(command, data);
        else if (command == ServerTimeCommand)
            TimeUtil.Server.OnServerTime(receiveTime, fields.Double(), fields.Int32());
        else if (!GameDataHandlers.TryHandle(L, command, fields))
            CallScriptParser(command, data);
        _statistics?.Add(command, Stopwatch.GetElapsedTime(start));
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
