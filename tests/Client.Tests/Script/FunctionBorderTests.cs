/*
 * Checks the border between Lua code and C# members: the wording of argument errors, what lenient
 * members make of odd values, managed memory spent per call, and the release of Lua functions
 * referenced from C#. The constructor defines the globals v, lamp and gone, which the snippets in
 * the test data use. xUnit builds a new instance for every row, so a row that destroys gone
 * doesn't disturb the others.
 */
using Client.Lua;
using Client.Settings;
using Client.Tests.App;
using Client.Tests.Lua;

namespace Client.Tests.Script;

/// <summary>What the build writes between scripts and the methods for them.</summary>
public sealed class FunctionBorderTests : IDisposable
{
    private readonly World _world = new();
    private readonly ScriptHost _scripts = new();

    public FunctionBorderTests()
    {
        SleepingEntry.Add();
        _scripts.Run("v = _Vector3Ctor_(1, 2, 3) lamp = GameObject.GameObject('lamp') gone = GameObject.GameObject('gone')");
    }

    public void Dispose()
    {
        _scripts.Dispose();
        _world.Dispose();
    }

    /// <summary>
    /// Argument numbers in messages with # count the object before the colon: in
    /// lamp:SetParent('x') lamp is #1, so 'x' is reported as #2.
    /// </summary>
    [Theory]
    [InlineData("GameUtil.StaticBatching(nil)", "Lua traceback: StaticBatching: param 1 must be GameObject, got nil")]
    [InlineData("gone:DestroyNow() GameUtil.StaticBatching(gone)", "Lua traceback: StaticBatching: param 1 doesn't exist any more")]
    [InlineData("GameUtil.InFly(lamp)", "Lua traceback: InFly: param 1, lamp, has no VXObjectComponent")]
    [InlineData("GameUtil.Distance(v)", "Distance: param 2: attempt to index a no value value")]
    [InlineData("GameUtil.DeleteFile()", "DeleteFile: param 1 must be string")]
    [InlineData("GameUtil.AddGlobalTimer(1, true, nil)", "AddTimer, cb is wrong")]
    [InlineData("GameUtil.OnPrtc_GameDataSend(lamp)", "Lua traceback: OnPrtc_GameDataSend: param 1 must be CommonData or OctetsStream, got GameObject")]
    [InlineData("ByteArray.ByteArray(nil)", "ByteArray #1 must not be nil")]
    [InlineData("lamp:SetParent('x')", "SetParent #2 must be GameObject, got String")]
    [InlineData("Preferences.GetInt({})", "GetInt #1 must be a string, got table")]
    [InlineData("Tween.MoveAnchoredX(nil, 1, 1)", "MoveAnchoredX #1 must not be nil")]
    [InlineData("HUDText5.AddEffectSprite(nil)", "AddEffectSprite #1 must not be nil")]
    [InlineData("lamp.Transform:SetParent(lamp)", "SetParent #2 must be Transform, got GameObject")]
    [InlineData("UserInput.WentDown(nil)", "WentDown #1 must be a number, got nil")]
    [InlineData("lamp:AddComponent('Light').Intensity = 'a'", "set_Intensity #2 must be a number, got string")]
    [InlineData("lamp:AddComponent('Light'):OnDisable()", "has no member 'OnDisable'")]
    [InlineData("StreamingAssetHelper.ReadFileText('../../README.md')", "UnauthorizedAccessException: ../../README.md isn't one of the shipped files")]
    public void ErrorsNameTheFunctionAndTheArgument(string call, string message)
    {
        // pcall returns a success flag and then the message; select(2, ...) drops the flag. A call
        // that raises nothing leaves no message, so the row fails.
        string text = _scripts.Run($"return select(2, pcall(function() {call} end))")!;
        Assert.Contains(message, text);
        Assert.DoesNotContain("\n   at ", text); // nothing of C#
    }

    [Theory] // what is no number is 0, and the members know what a number without a name means
    [InlineData("local camera = lamp:AddComponent('CullingCamera_Auto') camera.outsideAllAreas = 7 return camera.outsideAllAreas", "7")]
    [InlineData("lamp.Layer = 'a' return lamp.Layer", "0")]
    [InlineData("return lamp:AddComponent('Lihgt')", "nil")]
    [InlineData("GameUtil.RefreshDir(0, false) return GameUtil.ScrollRectScrollTo(lamp, 1, 1, false)", "nil")]
    public void AgreedMembersTakeWhatTheyGet(string script, string result) => Assert.Equal(result, _scripts.Run(script));

    [Theory]
    [InlineData("GameUtil.PointInRange(v, v, v, 0, 0, 0, 3, 0, 2, 0)")]
    [InlineData("GameUtil.IsInLayer(v, 'Terrain')")]
    [InlineData("GameUtil.GetVolume('voices')")]
    [InlineData("GameUtil.CheckLinePointAvailable(v, v)")]
    [InlineData("GameUtil.AddCoolDownData(7, 100, 200) GameUtil.GetCoolDownData(7)")]
    [InlineData("GameUtil.RawGetPosition(lamp)")]
    public void CallsMakeNoGarbage(string call)
    {
        _scripts.Run($"function calls() for i = 1, 100 do {call} end end");
        // The first round takes the one-time allocations, so that the measured second round shows
        // only what 100 repeated calls cost.
        ScriptFunction.Call("calls");
        long before = GC.GetAllocatedBytesForCurrentThread();
        ScriptFunction.Call("calls");
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 99); // less than a byte a call
        // Without this, a call that stops early with a logged error could pass as a cheap one.
        Assert.Empty(_scripts.Errors);
    }

    [Fact]
    public void FunctionsThatNobodyKeepsAreLetGo()
    {
        // The keys of kept are weak, so the table alone doesn't keep f alive; an entry stays only
        // while something else refers to the function.
        _scripts.Run("kept = setmetatable({}, { __mode = 'k' }) function note() local f = function() return kept end kept[f] = true return f end");
        // The reference is made in a method of its own, so that no local of this frame can still
        // hold it during the collections below.
        Drop();
        for (int i = 0; i < 3; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            _world.RunFrame(0.1f);
        }
        Assert.Equal("nil", _scripts.Run("collectgarbage() collectgarbage() return next(kept)"));

        void Drop()
        {
            LuaNativeApi.GetGlobal(_scripts.L, "note");
            LuaNativeApi.lua_call(_scripts.L, 0, 1);
            _ = LuaFunctionRef.FromArgument(_scripts.L, -1);
            // The result of note must leave the Lua stack, or the stack itself would keep the
            // function alive and kept would never empty.
            LuaNativeApi.Pop(_scripts.L, 1);
        }
    }
}
