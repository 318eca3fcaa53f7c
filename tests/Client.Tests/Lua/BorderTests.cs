using Client.Lua;

namespace Client.Tests.Lua;

/// <summary>Nothing that a script or a callback does may break through the border between Lua and C#.</summary>
public sealed class BorderTests : IDisposable
{
    private readonly ScriptHost _host = new();

    public BorderTests()
    {
        _host.Define("fail", Fail);
        _host.Define("call", CallBack);
        _host.Define("index", Index);
        _host.Define("text", MakeText);
    }

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData("return select(2, pcall(fail, 'boom'))", "boom")]
    [InlineData("return select(2, pcall(call, fail, 'boom'))", "boom")]
    [InlineData("return select(2, pcall(call, call, fail, 'boom'))", "boom")]
    [InlineData("local e = {}; return rawequal(e, select(2, pcall(call, error, e)))", "true")]
    [InlineData("return select(2, pcall(call, error, nil))", "nil")]
    [InlineData("return select(2, coroutine.resume(coroutine.create(function() fail('boom') end)))", "boom")]
    [InlineData("return select(2, coroutine.resume(coroutine.create(function() call(coroutine.wrap(function() fail('boom') end)) end)))", "boom")]
    [InlineData("return select(2, coroutine.resume(coroutine.create(function() call(coroutine.yield) end)))", "attempt to yield across")]
    [InlineData("return select(2, pcall(index, 5))", "attempt to index a number value")]
    [InlineData("return select(2, pcall(index, setmetatable({}, { __index = fail })))", "System.InvalidOperationException: key")]
    [InlineData("local function deep() return 1 + deep() end; return select(2, pcall(call, deep))", "stack overflow")]
    [InlineData("local function deep() return call(deep) end; return select(2, pcall(deep))", "C stack overflow")]
    public void ErrorReachesTheScriptThatCatchesIt(string script, string message)
    {
        Assert.Contains(message, _host.Run(script));
        Assert.Equal("still here", _host.Run("return call(function() return 'still here' end)"));
    }

    [Fact]
    public void CallbackErrorCarriesATraceback()
    {
        string? message = _host.Run("local function outer() fail('boom') end; return select(2, pcall(outer))");
        Assert.Matches(@"boom(.|\n)*stack traceback:\n(.|\n)*in function 'fail'(.|\n)*in function <", message);
    }

    [Fact]
    public void RunningOutOfMemoryIsAnErrorLikeAnyOther()
    {
        long limit = LuaNativeApi.MemoryLimit;
        LuaNativeApi.MemoryLimit = 4 << 20;
        using ScriptHost small = new();
        LuaNativeApi.MemoryLimit = limit;
        small.Define("text", MakeText);
        for (int i = 0; i < 20; i++)
        {
            Assert.Equal("not enough memory", small.Run("local t = {}; for i = 1, 1e9 do t[i] = { i } end"));
            Assert.Equal("not enough memory", small.Run("local t = {}; for i = 1, 1e9 do t[i] = text(i) end"));
            small.Run("collectgarbage()");
        }
        Assert.Equal("text 1", small.Run("return text(1)"));
    }

    [Fact]
    public void FailingFinalizerOnlyCostsALogLine()
    {
        _host.Run("""
            function litter()
                local garbage = newproxy(true)
                getmetatable(garbage).__gc = function() error('finalizer') end
            end
            """);
        nint L = _host.L;
        for (int i = 0; i < 200_000; i++)
        {
            if (i % 50 == 0)
            {
                LuaNativeApi.GetGlobal(L, "litter");
                _host.State.Call(0);
            }
            LuaNativeApi.PushString(L, $"text {i}");
            Assert.Equal($"text {i}", LuaNativeApi.ToString(L, -1));
            LuaNativeApi.Pop(L, 1);
        }
        Assert.Contains(_host.Errors, error => error.Contains("finalizer"));
        Assert.Equal(0, LuaNativeApi.lua_gettop(L));
    }

    [Fact]
    public void ErrorThatNobodyCatchesIsAnException()
    {
        nint L = _host.L;
        LuaNativeApi.DoString(L, "return function() error('lost', 0) end");
        LuaException error = Assert.Throws<LuaException>(() => LuaNativeApi.lua_call(L, 0, 0));
        Assert.Equal("unprotected error in call to Lua API (lost)", error.Message);
        Assert.Equal(0, LuaNativeApi.lua_gettop(L));
    }

    [Fact]
    public void ManyErrorsLeaveNothingBehind()
    {
        const string Script = """
            for i = 1, 5000 do
                pcall(fail, 'boom')
                pcall(call, error, 'boom')
            end
            collectgarbage() collectgarbage()
            return collectgarbage('count')
            """;
        double before = double.Parse(_host.Run(Script)!);
        double after = double.Parse(_host.Run(Script)!);
        Assert.InRange(after, 0, before + 1);
    }

    private static int Fail(nint L) => throw new InvalidOperationException(LuaNativeApi.ToString(L, -1));

    private static int CallBack(nint L)
    {
        LuaNativeApi.lua_call(L, LuaNativeApi.lua_gettop(L) - 1, -1);
        return LuaNativeApi.lua_gettop(L);
    }

    private static int Index(nint L)
    {
        LuaNativeApi.lua_getfield(L, 1, "key");
        return 1;
    }

    private static int MakeText(nint L)
    {
        LuaNativeApi.PushString(L, "text " + LuaNativeApi.ToString(L, 1));
        return 1;
    }
}
