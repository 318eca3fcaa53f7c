using Client.Lua;

namespace Client.Tests.Lua;

public sealed class ScriptFunctionTests : IDisposable
{
    private static LuaFunctionRef? _next;

    private readonly World _world = new();
    private readonly ScriptHost _host = new();

    public void Dispose()
    {
        _host.Dispose();
        _world.Dispose();
    }

    [Fact]
    public void EveryKindOfValueArrivesAndComesBack()
    {
        _host.Run("""
            function Describe(flag, number, text, point, area, id, object, none)
                return text .. tostring(flag) .. number .. point.z .. area.height .. #id .. object.Name .. tostring(none), flag, number + 1, object
            end
            """);
        GameObject lamp = new("lamp");
        using ScriptAnswer answer = ScriptFunction.Ask(
            "Describe", true, 2.5, "text", new Vector3(1, 2, 3), new Rect(0, 0, 4, 5), ScriptValue.Long(ulong.MaxValue), lamp, default);
        Assert.Equal("texttrue2.5358lampnil", answer.Text());
        Assert.True(answer.Flag(2));
        Assert.Equal(3.5, answer.Number(3));
        Assert.Same(lamp, answer.Object<GameObject>(4));
        Assert.Null(answer.Text(5));
    }

    [Theory]
    [InlineData("function F() error('boom') end", "boom")]
    [InlineData("F = nil", "attempt to call global 'F' (a nil value)")]
    [InlineData("F = 5", "attempt to call a number value")]
    [InlineData("F = nil; setmetatable(_G, { __index = function(_, name) error('no ' .. name) end })", "no F")]
    public void FailureIsLoggedAndLeavesNothingBehind(string script, string message)
    {
        _host.Run(script);
        int top = LuaNativeApi.lua_gettop(_host.L);
        using (ScriptAnswer answer = ScriptFunction.Ask("F", 1, 2))
        {
            Assert.False(answer.IsGiven);
            Assert.Contains(message, answer.Error);
            Assert.Null(answer.Text());
        }
        ScriptFunction.Call("F", 1, 2);
        Assert.All(_host.Errors, error => Assert.Contains(message, error));
        Assert.Equal(2, _host.Errors.Count);
        Assert.Equal(top, LuaNativeApi.lua_gettop(_host.L));
    }

    [Fact]
    public void CallsMakeNoGarbage()
    {
        _host.Run("function OnClickGround(point, name) end");
        LuaFunctionRef held = Keep("function(point, name) end");
        void CallBoth()
        {
            ScriptFunction.Call("OnClickGround", 1, "grass");
            held.Call(1, "grass");
        }
        CallBoth();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++)
            CallBoth();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void HeldFunctionIsReleasedWhenReplacedAndWithItsOwner()
    {
        Transform owner = new GameObject("owner").Transform;
        LuaFunctionRef? field = null;
        LuaFunctionRef first = Keep("function() error('old') end"), second = Keep("function() count = (count or 0) + 1 end");
        owner.Hold(ref field, first);
        owner.Hold(ref field, second);
        Assert.Equal((LuaRefConst.NoRef, second), (first.Ref, field));
        field!.Call();
        owner.GameObject.DestroyNow();
        Assert.Equal(LuaRefConst.NoRef, second.Ref);
        field.Call();
        Assert.Equal("1", _host.Run("return count"));
        Assert.Empty(_host.Errors);

        LuaFunctionRef late = Keep("function() end");
        owner.Hold(ref field, late);
        Assert.Equal(LuaRefConst.NoRef, late.Ref);
    }

    [Fact]
    public void FunctionCalledOnceMayNameTheNextOne()
    {
        _host.Define("again", HoldNext);
        LuaFunctionRef first = Keep("function(name) last = name; again(function(name) last = last .. name end) end");
        first.CallOnce("a");
        first.CallOnce("x");
        _next!.CallOnce("b");
        Assert.Equal("ab", _host.Run("return last"));
    }

    private static int HoldNext(nint L)
    {
        _next = LuaFunctionRef.FromArgument(L, 1);
        return 0;
    }

    private LuaFunctionRef Keep(string function)
    {
        LuaNativeApi.DoString(_host.L, "return " + function);
        LuaFunctionRef reference = LuaFunctionRef.FromArgument(_host.L, -1)!;
        LuaNativeApi.Pop(_host.L, 1);
        return reference;
    }
}
