/*
 * Runs short Lua scripts against bound engine objects and checks what a script sees, which errors
 * misuse gives, and when bound values and script functions are released. The constructor publishes
 * a door and its transform as the globals door and place; ScriptHost.Run then executes a script
 * and returns its result, or its error, as text to compare. The lifetime tests watch
 * LuaHelper.objectTable.Count or a weak Lua table while they drive frames and both garbage
 * collectors. xUnit builds a new instance for each case, so scripts of different cases do not meet
 * the same door or globals.
 */
using Client.Core;
using Client.Lua;
using Client.Net.Buffers;
using Engine.UI.Controls;

namespace Client.Tests.Lua;

public sealed class BoundObjectTests : IDisposable
{
    /// <summary>
    /// Field initialisers run in textual order, so the world exists before the host and the door
    /// are made. Dispose takes them down the other way round, host first.
    /// </summary>
    private readonly World _world = new();
    private readonly ScriptHost _host = new();
    private readonly GameObject _door = new("Door");

    /// <summary>
    /// PushObject leaves the value on top of the Lua stack and SetGlobal pops it under a name, so
    /// each pair leaves the stack as it was.
    /// </summary>
    public BoundObjectTests()
    {
        LuaHelper.PushObject(_host.L, _door);
        LuaNativeApi.SetGlobal(_host.L, "door");
        LuaHelper.PushObject(_host.L, _door.Transform);
        LuaNativeApi.SetGlobal(_host.L, "place");
    }

    public void Dispose()
    {
        _host.Dispose();
        _world.Dispose();
    }

    /// <summary>
    /// Results are compared as text. An omitted vector part counts as 0: the position { x = 1, y =
    /// 2 } gives 1 + 2 * 10 + 0 = 21. An omitted alpha counts as 1: 0.5 + 0.25 + 1 = 1.75. Adding
    /// 0.5 before math.floor rounds away float error, so two quarter turns take z = 1 to -1. Naming
    /// a layer twice in Mask sets its bit once, hence the difference of 0; adding the bits would
    /// leave 1024.
    /// </summary>
    [Theory]
    [InlineData("return door.Name", "Door")]
    [InlineData("door.Layer = 5; return door.Layer", "5")]
    [InlineData("door:SetActive(false); return door.ActiveSelf", "false")]
    [InlineData("place.LocalPosition = { x = 1, y = 2 }; local p = place.Position; return p.x + p.y * 10 + p.z", "21")]
    [InlineData("return place:TransformPoint({ x = 1, y = 2, z = 3 }).z", "3")]
    [InlineData("place.Rotation = Rotations.FromEuler(0, 90, 0); return math.floor(place.Forward.x + 0.5)", "1")]
    [InlineData("place.Rotation = Rotations.FromEuler({ x = 0, y = 90 }); return math.floor(place.EulerAngles.y + 0.5)", "90")]
    [InlineData("local c = Color.Color(0.5, 0, 0); c.G = 0.25; return c.R + c.G + c.A", "1.75")]
    [InlineData("local q = Rotations.FromEuler(0, 90, 0); return math.floor((q * q * { z = 1 }).z + 0.5)", "-1")]
    [InlineData("return Color.Color(1, 0, 0) == Color.Color(1, 0, 0)", "true")]
    [InlineData("local s = OctetsStream.OctetsStream(); s:marshal_int(5); return #s:getBytes()", "4")]
    [InlineData("return Layers.FromName('Player')", "10")]
    [InlineData("return Layers.Mask('Player', 'Player') - 2 ^ Layers.FromName('Player')", "0")]
    [InlineData("return getmetatable(GlideUtils.Move(place, { x = 1 }, 1, 'GameObject')).name", "GameObject")]
    [InlineData("return #door:AddComponent('RectTransform'):GetWorldCorners()", "4")]
    [InlineData("Clock.TimeScale = 0.5; return Clock.TimeScale", "0.5")]
    [InlineData("local player = door:AddComponent('MediaPlayer'); player.VideoPath = nil; return '<' .. player.VideoPath .. '>'", "<>")]
    [InlineData("return Space.World", "1")]
    [InlineData("return GameObject.name", "GameObject")]
    [InlineData("return door == place.GameObject", "true")]
    [InlineData("return select('#', door:unbind()) .. door.Name", "0Door")]
    [InlineData("return door.isnil", "false")]
    [InlineData("door:Destroy(); return door.isnil", "true")]
    [InlineData("return getmetatable(mtTransform).__index == mtComponent", "true")]
    [InlineData("local blur = door:AddComponent('ImageEffectWiggleBlur'); blur.Enabled = true; blur:OnDestroy(); return blur.EnableWiggleRadialBlur", "false")]
    public void ScriptUsesMembers(string script, string result) => Assert.Equal(result, _host.Run(script));

    /// <summary>
    /// Covers unknown and read-only members, a wrong or missing self, nil where a function is
    /// needed, destroyed objects, and .NET exceptions that surface as Lua errors. Calling through
    /// mtTransform with a dot lets a script pass any value as self. In the messages #2 is the first
    /// argument after self. A missing argument to OnPointerClick is reported just like an explicit
    /// nil.
    /// </summary>
    [Theory]
    [InlineData("return door.Nam", "GameObject has no member 'Nam'")]
    [InlineData("door.Nam = 1", "GameObject has no member 'Nam' that can be set")]
    [InlineData("door.ActiveSelf = true", "GameObject has no member 'ActiveSelf' that can be set")]
    [InlineData("return Clock.Tim", "Clock has no member 'Tim'")]
    [InlineData("return mtTransform.get_Position(door)", "nullobj call")]
    [InlineData("return mtTransform.get_Position(5)", "nullobj call")]
    [InlineData("return mtTransform.get_Position({})", "GetObj: wrong value type: table")]
    [InlineData("return mtTransform.get_Position()", "GetObj: wrong value type: no value")]
    [InlineData("place.Parent = door", "set_Parent #2 must be Transform, got GameObject")]
    [InlineData("door:AddComponent('Button'):OnPointerClick(nil)", "OnPointerClick #2 must not be nil")]
    [InlineData("door:AddComponent('Button'):OnPointerClick()", "OnPointerClick #2 must not be nil")]
    [InlineData("door:AddComponent('Button').OnClick = nil", "set_OnClick #2 must not be nil")]
    [InlineData("door:Destroy(); return door.Name", "nullobj call")]
    [InlineData("door:Destroy(); return place.Position", "nullobj call")]
    [InlineData("place.Position = 5", "attempt to index a number value")]
    [InlineData("door:AddComponent('Canvas').Mode = 3", "CanvasMode has no value 3")]
    [InlineData("door.Layer = 99", "System.ArgumentOutOfRangeException")]
    public void MisuseIsAnErrorWithTraceback(string script, string message)
    {
        Assert.Contains(message, _host.Run(script));
        // The script runs a second time, now under pcall, to show that the traceback is part of
        // the error value a script can catch. This run meets the state the first one left, so a
        // script added above must fail on an already changed door too.
        Assert.Contains("stack traceback:", _host.Run($"return select(2, pcall(function() {script} end))"));
    }

    /// <summary>
    /// Two routines wait 0.25 each and one is stopped at once. The check comes before each 0.1
    /// frame, so rounds 0 to 2 have seen at most 0.2 and find count unset, while round 3 has seen
    /// 0.3 and finds 1. Round 4 still finding 1 shows that the function ran once and that the
    /// stopped routine never set 100.
    /// </summary>
    [Fact]
    public void ScriptsRunARoutineThatWaitsAndThenCallsThem()
    {
        _host.Run("""
            local volume = GameObject.GameObject("volume"):AddComponent("PhyColliderTriger")
            volume:StartRoutine(PhyColliderTriger.DelayToInvokeDo(function() count = (count or 0) + 1 end, 0.25))
            stopped = volume:StartRoutine(PhyColliderTriger.DelayToInvokeDo(function() count = 100 end, 0.25))
            stopped:Stop()
            """);
        for (int i = 0; i < 5; i++)
        {
            Assert.Equal(i < 3 ? "nil" : "1", _host.Run("return count"));
            _world.RunFrame(0.1f);
        }
    }

    [Fact]
    public void ObjectStaysTheSameValueAsLongAsAScriptHoldsIt()
    {
        nint L = _host.L;
        // The table already holds door and place, so the test compares with this starting count,
        // not with a fixed number.
        int count = LuaHelper.objectTable.Count;
        GameObject thing = new("Thing");
        LuaHelper.PushObject(L, thing);
        LuaHelper.PushObject(L, thing);
        // lua_rawequal bypasses any __eq metamethod, so this proves that both pushes gave one and
        // the same userdata, not two that merely compare equal.
        Assert.True(LuaNativeApi.lua_rawequal(L, -1, -2));
        Assert.Equal(count + 1, LuaHelper.objectTable.Count);
        // Popping both copies drops the last references in Lua. Only then can the collection that
        // follows finalize the value and take its entry out of the table.
        LuaNativeApi.Pop(L, 2);
        _host.Run("collectgarbage()");
        Assert.Equal(count, LuaHelper.objectTable.Count);
    }

    /// <summary>
    /// Plays through a late finalizer. The entry goes while the old userdata still exists, the
    /// object is pushed anew, and then the old userdata is removed a second time. That second
    /// removal must not touch the newer entry, or the last push would create a third value and the
    /// comparison with the second would fail.
    /// </summary>
    [Fact]
    public void ObjectPushedAgainBeforeItsOldValueIsCleanedUpStaysOne()
    {
        nint L = _host.L;
        GameObject thing = new("Thing");
        LuaHelper.PushObject(L, thing);
        nint old = LuaNativeApi.lua_touserdata(L, -1);
        LuaHelper.RemoveObject(old);
        LuaHelper.PushObject(L, thing);
        LuaHelper.RemoveObject(old); // what the finalizer does at last
        LuaHelper.PushObject(L, thing);
        Assert.True(LuaNativeApi.lua_rawequal(L, -1, -2));
    }

    /// <summary>
    /// An object pushed under the plain name "userdata" is released, and a new GameObject is pushed
    /// before it returns. If the table still remembered the first object's old place, the second
    /// push could hand out the GameObject's value. The two checks therefore ask for a different
    /// userdata and for the right target behind it. Each round's collection frees what the round
    /// before popped.
    /// </summary>
    [Fact]
    public void ObjectWithoutClassLeavesItsPlaceToTheNext()
    {
        nint L = _host.L;
        object first = new();
        LuaHelper.PushObject(L, first, "userdata");
        LuaNativeApi.Pop(L, 1);
        for (int i = 0; i < 1000; i++)
        {
            _host.Run("collectgarbage()");
            LuaHelper.PushObject(L, new GameObject($"{i}"));
            LuaHelper.PushObject(L, first, "userdata");
            Assert.False(LuaNativeApi.lua_rawequal(L, -1, -2));
            Assert.Same(first, LuaObjectTranslator.GetObject(L, -1));
            LuaNativeApi.Pop(L, 2);
        }
    }

    /// <summary>
    /// Nothing here calls collectgarbage, so old entries have to go in the course of the pushes
    /// themselves. Of 1000 pushed wrappers, alternately Octets and ByteArray, at most 300 may
    /// remain above the starting count.
    /// </summary>
    [Fact]
    public void BytesThatNoScriptNeedsDoNotPileUp()
    {
        byte[] bytes = new byte[1 << 20];
        int count = LuaHelper.objectTable.Count;
        for (int i = 0; i < 1000; i++)
        {
            LuaHelper.PushObject(_host.L, i % 2 == 0 ? Octets.wrap(bytes) : new ByteArray(bytes));
            LuaNativeApi.Pop(_host.L, 1);
        }
        Assert.InRange(LuaHelper.objectTable.Count, 0, count + 300);
    }

    /// <summary>
    /// Each script builds a cycle across both heaps: the owner keeps a Lua function, and the
    /// function refers back to the owner. The delay of 100 given to CallLater is far beyond the at
    /// most 20 frames of 0.1 run here, so that function must be let go because its panel is
    /// destroyed, not because it was called.
    /// </summary>
    [Theory]
    [InlineData("local b = panel:AddComponent('Button') b.OnClick:AddListener(function() return b end) panel:Destroy()")]
    [InlineData("local e = panel:AddComponent('Slider').OnValueChanged e:AddListener(function() return e end) panel:Destroy()")]
    [InlineData("local b = panel:AddComponent('Button') b:CallLater(function() return b end, 100) panel:Destroy()")]
    [InlineData("local r = panel:AddComponent('RagdollManager') r.Hit = function() return r end panel:Destroy()")]
    [InlineData("local t = GlideUtils.Move(panel.Transform, { x = 1 }, 0.05) t.Completed = function() return t end")]
    [InlineData("local t = GlideUtils.GetSequence() t:AppendCall(function() return t end)")]
    public void FunctionThatMentionsItsOwnerGoesWithIt(string script)
    {
        int count = LuaHelper.objectTable.Count;
        Assert.Equal("nil", _host.Run($"for i = 1, 100 do local panel = GameObject.GameObject('panel') {script} end"));
        // One pass may free only part of a cycle, hence up to ten rounds. A frame first lets
        // pending destruction and the 0.05 move finish; then .NET collects and finalizes, another
        // frame runs, and Lua collects last, once the .NET side has had the chance to drop its
        // references to functions.
        for (int i = 0; i < 10 && LuaHelper.objectTable.Count > count; i++)
        {
            _world.RunFrame(0.1f);
            GC.Collect();
            GC.WaitForPendingFinalizers();
            _world.RunFrame(0.1f);
            _host.Run("collectgarbage()");
        }
        Assert.InRange(LuaHelper.objectTable.Count, 0, count); // something older may go meanwhile, too
    }

    /// <summary>
    /// The table kept has weak keys, so it shows whether f is alive without keeping it alive. While
    /// a use lasts, f must survive a collection; after the matching end it must be gone. Assigning
    /// f twice to Hit still takes a single replacement to free it, and with two holders both must
    /// let go. The CallLater case needs no end, because the frame makes the calls and so uses them
    /// up.
    /// </summary>
    [Theory]
    [InlineData("r.Hit = f", "r.Hit = nil")]
    [InlineData("r.Hit = f r.Hit = f", "r.Hit = function() end")]
    [InlineData("r.Hit = f other.Hit = f", "r.Hit = nil other:Destroy()")]
    [InlineData("r.Hit = f r.Hit = f", "r:Destroy()")]
    [InlineData("panel.add_Destroying(panel, f)", "panel.remove_Destroying(panel, f)")]
    [InlineData("r:CallLater(f, 0) r:CallLater(f, 0)", "")]
    public void FunctionGoesWithItsLastUse(string use, string end)
    {
        _host.Run($$"""
            panel = GameObject.GameObject('panel')
            r, other = panel:AddComponent('RagdollManager'), panel:AddComponent('RagdollManager')
            kept = setmetatable({}, { __mode = 'k' })
            do local f = function() end kept[f] = true {{use}} end
            collectgarbage()
            """);
        Assert.Equal("true", _host.Run("return next(kept) ~= nil"));
        // Fetches f back from the weak table, since remove_Destroying needs the very same
        // function. The local ends with this chunk, so it does not hold f during the later
        // collection.
        _host.Run($"local f = next(kept) {end}");
        _world.RunFrame(0.1f);
        _host.Run("collectgarbage()");
        Assert.Equal("nil", _host.Run("return next(kept)"));
    }

    /// <summary>
    /// The listener is added twice, so 0.5 is heard twice. RemoveListener takes away one
    /// registration and returns true, so 0.25 is heard once. After RemoveAllListeners, 0.75 is not
    /// heard and a further removal returns false.
    /// </summary>
    [Fact]
    public void FunctionThatListensToAControlIsTakenBack()
        => Assert.Equal("0.5 0.5 0.25 true false", _host.Run("""
            local slider, heard = door:AddComponent('Slider'), ''
            local function listen(value) heard = heard .. value .. ' ' end
            slider.OnValueChanged:AddListener(listen)
            slider.OnValueChanged:AddListener(listen)
            slider.Value = 0.5
            local first = slider.OnValueChanged:RemoveListener(listen)
            slider.Value = 0.25
            slider.OnValueChanged:RemoveAllListeners()
            slider.Value = 0.75
            return heard .. tostring(first) .. ' ' .. tostring(slider.OnValueChanged:RemoveListener(listen))
            """));

    /// <summary>
    /// The event is cleared from C#, not through the script. If the first function were still
    /// attached it would set heard to 'old' and the result would be 'old0.5'; if the binding still
    /// took itself for attached, the new function would stay silent.
    /// </summary>
    [Fact]
    public void FunctionAddedAfterAClearedEventIsHeard()
    {
        _host.Run("slider = door:AddComponent('Slider') slider.OnValueChanged:AddListener(function() heard = 'old' end)");
        Slider slider = _door.GetComponent<Slider>()!;
        slider.OnValueChanged.RemoveAllListeners();
        _host.Run("slider.OnValueChanged:AddListener(function(value) heard = (heard or '') .. value end)");
        slider.Value = 0.5f;
        Assert.Equal("0.5", _host.Run("return heard"));
    }

    /// <summary>
    /// Unlike door:unbind(), after which door.Name still works, UnbindUserdata cuts the value off
    /// from its object. The GameObject itself lives on, so place.GameObject yields a fresh userdata
    /// that no longer equals the old one in the global door.
    /// </summary>
    [Fact]
    public void UnboundObjectIsNilAndComesBackAsANewValue()
    {
        _host.Define("UnbindUserData", LuaHelper.UnbindUserdata);
        Assert.Equal("true", _host.Run("UnbindUserData(door); return door.isnil"));
        Assert.Contains("GetObj: obj not exist", _host.Run("return door.Name"));
        Assert.Equal("false", _host.Run("return place.GameObject == door"));
    }

    [Fact]
    public void ManyCallsLeaveNothingBehind()
    {
        // The pcall passes the number i as self, so the failing path is exercised 30000 times as
        // well. The collection runs twice because Lua finalizes userdata in one cycle and frees
        // its memory in a later one.
        const string Script = """
            for i = 1, 30000 do
                place.LocalPosition = { x = i, y = 2, z = 3 }
                local p = place.Position
                local g = place.GameObject
                pcall(door.SetActive, i)
            end
            collectgarbage() collectgarbage()
            return collectgarbage('count')
            """;
        // A first run lets caches and lazily built state settle before either baseline is taken.
        // Lua's count is in kilobytes and may then grow by 1. The managed heap may grow by 100,000
        // bytes over two further runs, that is 60000 passes, so a leak of only 2 bytes per pass
        // would already fail.
        _host.Run(Script);
        GC.Collect();
        long managed = GC.GetTotalMemory(forceFullCollection: true);
        double before = double.Parse(_host.Run(Script)!);
        double after = double.Parse(_host.Run(Script)!);
        Assert.InRange(after, 0, before + 1);
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true), 0, managed + 100_000);
    }
}
