/*
 * Feeds binary server commands to GameUtil.OnPrtc_GameDataSend and checks what the Lua handlers
 * are given. The constructor replaces those handlers with recorders that append each call to the
 * global calls. Push turns a hex string into the global message, Handle also hands it over, and a
 * test then reads calls. A command starts with a two-byte id, low byte first, followed by its
 * fields in the same byte order: 1A00 is 26.
 */
using Client.Lua;
using Client.Net.Buffers;
using Client.Net.Protocols;
using Client.Net.Session;
using Client.Script;
using Client.Tests.App;
using Client.Tests.Lua;
using Client.Timers;

namespace Client.Tests.Script;

public sealed class ProtocolFunctionsTests : IDisposable
{
    private readonly World _world = new();
    private readonly ScriptHost _scripts = new();
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    public ProtocolFunctionsTests()
    {
        // Files such as protolog.txt are written under the assets path, so each test gets a
        // temporary folder of its own.
        SleepingEntry.Add().AssetsPath = _folder;
        GameUtil.Register(_scripts.L);
        // Each recorder writes its name and arguments. Tables are flattened to key=value with
        // sorted keys, because pairs has no fixed order, and inner lists are joined with "/". The
        // count from select("#") keeps nil arguments in the text. ProcessGameDataSend notes the
        // id, the first byte it reads and its last argument, so 999 with byte 2A gives "999:42"
        // followed by 0.
        _scripts.Run("""
            calls = ""
            local function note(name)
                _G[name] = function(...)
                    local texts = {}
                    for i = 1, select("#", ...) do
                        local value = select(i, ...)
                        if type(value) == "table" then
                            local keys = {}
                            for key, item in pairs(value) do
                                keys[#keys + 1] = key .. "=" .. (type(item) == "table" and table.concat(item, "/") or tostring(item))
                            end
                            table.sort(keys)
                            value = "{" .. table.concat(keys, " ") .. "}"
                        end
                        texts[i] = tostring(value)
                    end
                    calls = calls .. name .. "(" .. table.concat(texts, ",") .. ")"
                end
            end
            note("OnObjectMove") note("OnObjectTurn") note("OnObjectNotifyPropDelta") note("OnObjectPerformSkill")
            note("OnObjectStopSession") note("OnObjectBeAttacked")
            function ProcessGameDataSend(kind, reader, zero) calls = calls .. kind .. ":" .. reader:ReadByte() .. zero end
            """);
    }

    public void Dispose()
    {
        _scripts.Dispose();
        _world.Dispose();
        // The folder goes last, after the script host and the world that may have used it, with
        // whatever the test wrote inside.
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>
    /// In the first row 07000000 is the object 7, 0000803F, 00000040 and 00004040 are the floats 1,
    /// 2 and 3, and three shorts follow. For property changes the count byte is signed and stands
    /// for pairs: 02 gives 4 values, with FF among them read as -1, and a count of FF gives -2 and
    /// an empty table. In the last attack row 00000900 is 589824.
    /// </summary>
    [Theory]
    [InlineData("1A00" + "07000000" + "0000803F" + "00000040" + "00004040" + "010002000300", "OnObjectMove(0,7,1,2,3,1,2,3)")]
    [InlineData("1B00" + "07000000" + "01000200", "OnObjectTurn(0,7,1,2)")]
    [InlineData("2400" + "07000000" + "02" + "01FF0203", "OnObjectNotifyPropDelta(0,7,4,{1=1 2=-1 3=2 4=3})")]
    [InlineData("2400" + "07000000" + "FF", "OnObjectNotifyPropDelta(0,7,-2,{})")]
    [InlineData("5B00" + "07000000" + "010002000300", "OnObjectStopSession(0,7,1,2,3)")]
    [InlineData("5600" + "07000000" + "0500" + "01" + "09" + "02" + "0800000009000000",
        "OnObjectPerformSkill(0,{extra_flag=9 has_firstperformpos=false perform_target_id=0 persist_move=true selfdir_change=false "
        + "selfpos_change=false skill=5 skillmove_dir=0 stage=1 target_count=2 target_ids=8/9 who=7})")]
    [InlineData("7500" + "01000000" + "02000000" + "0000C03F" + "00000900" + "0500" + "01020300" + "04",
        "OnObjectBeAttacked(0,{attacker_id=1 be_broken_parry=false be_controled=true be_crit=false be_moved=false be_parry=false "
        + "be_pofang=false be_turned=true ctrl_time=3 ctrl_type=2 damage=1.5 dir=5 flags=589824 has_dir=true has_pos=false "
        + "move_stamp=4 pre_ctrl_type=1 target_id=2})")]
    [InlineData("E703" + "2A", "999:420")]
    public void CommandReachesItsHandler(string command, string expected)
    {
        Handle(command, asStream: false);
        Assert.Equal(expected, _scripts.Run("return calls"));
        // Run returns the error as its result and does not add it to Errors, so the check for an
        // empty list below still holds.
        Assert.Contains("traceback", _scripts.Run("GameUtil.GetProtoStream(message)")); // it has been let go
        Assert.Empty(_scripts.Errors);
    }

    [Fact]
    public void ScriptsMayReadACommandThemselves()
    {
        // Listing id 26 sends the command to ProcessGameDataSend with a reader instead of to
        // OnObjectMove. That is why one byte of content is enough here: the script decides what to
        // read.
        VXGameSession.GameDataSendFilterList[26] = 26;
        Handle("1A0007", asStream: true);
        Assert.Equal("26:70", _scripts.Run("return calls"));
    }

    [Fact]
    public void ServersClockCountsFromWhenItsMessageCame()
    {
        const double ServerTime = 1e12, Late = 5000;
        // The message claims to have come five seconds ago, so the server's clock must by now be
        // at least 5000 ms past the time it carries. The extra minute in the range leaves room for
        // a slow machine.
        Push("1F00" + Convert.ToHexString(BitConverter.GetBytes(ServerTime)) + "00000000", asStream: true, TimeUtil.GetMillisecondsFromEpoch() - Late);
        _scripts.Run("GameUtil.OnPrtc_GameDataSend(message)");
        Assert.InRange(TimeUtil.Server.GetServerMillisecondsTime(), ServerTime + Late, ServerTime + Late + 60_000);
        // The clock is static and outlives this test, so it is set anew instead of being left at
        // the made-up time.
        TimeUtil.Server.OnServerTime(0, TimeUtil.GetMillisecondsFromEpoch(), 0);
    }

    [Fact]
    public void ShortCommandIsLoggedAndTheNextOneWorks()
    {
        // Only two bytes follow the id where the object number needs four. The failure ends in the
        // error log instead of reaching the caller, and the empty Lua stack at the end shows that
        // nothing was left behind.
        Handle("1A000700", asStream: false);
        Assert.Single(_scripts.Errors);
        Handle("1B00" + "07000000" + "01000200", asStream: true);
        Assert.Equal("OnObjectTurn(0,7,1,2)", _scripts.Run("return calls"));
        Assert.Equal(0, LuaNativeApi.lua_gettop(_scripts.L));
    }

    [Fact]
    public void RecordedMessagesPlayBack()
    {
        Push("1B00" + "07000000" + "01000200", asStream: true);
        // The script writes the recording by hand: 1 and six floats (28 bytes), 2 and a frame time
        // (8 bytes), then 1 (4 bytes) ahead of the message. The reader skips exactly these 40
        // bytes, so ReadProtocol starts at the message. It returns the message and its kind, 34,
        // and the message can be handled like a fresh one.
        Assert.Equal("34,OnObjectTurn(0,7,1,2)", _scripts.Run("""
            local writer = GameUtil.RecordProtocolBegin()
            writer:WriteInt32(1)
            for i = 1, 6 do writer:WriteSingle(i) end
            writer:WriteInt32(2) writer:WriteSingle(0.5)
            writer:WriteInt32(1) GameUtil.RecordProtocol(message) writer:WriteSingle(0.5125)
            writer:WriteInt32(0)
            GameUtil.RecordProtocolEnd()
            GameUtil.ReportProtocolRecord()

            local reader = GameUtil.ReplayProtocolBegin()
            reader:ReadBytes(28 + 8 + 4)
            local played, kind = GameUtil.ReadProtocol()
            GameUtil.ReplayProtocolEnd()
            GameUtil.OnPrtc_GameDataSend(played)
            return kind .. "," .. calls
            """));
        // Seconds are reported as whole milliseconds with the rest cut off: 0.5125 becomes 512.
        // Command 27 is the id 1B00.
        Assert.Equal("frame 0 time = 500\r\n    cmd = 27 time = 512\r\n", File.ReadAllText(Path.Combine(_folder, "protolog.txt")));
        Assert.Empty(_scripts.Errors);
    }

    private void Handle(string command, bool asStream)
    {
        Push(command, asStream);
        _scripts.Run("GameUtil.OnPrtc_GameDataSend(message)");
    }

    /// <summary>Makes the command the script's global "message", as a recorded message or as a stream behind a frame's header.</summary>
    private void Push(string command, bool asStream, double receiveTime = 0)
    {
        OctetsStream stream = new() { ReceiveTime = receiveTime };
        if (asStream)
        {
            // Six filler bytes take the header's place, and the position moves past them so that
            // reading starts at the command's id. The recorded form goes without them.
            stream.push_bytes(new byte[6]);
            stream.position(6);
        }
        stream.marshal(Convert.FromHexString(command));
        if (asStream)
            LuaHelper.PushObject(_scripts.L, stream);
        else
            LuaHelper.PushObject(_scripts.L, new CommonData(34, stream), "userdata");
        LuaNativeApi.SetGlobal(_scripts.L, "message");
    }
}
