using Client.Lua;
using Client.Tests.Lua;
using Client.Worlds.SceneTools;
using Engine.Collisions;

namespace Client.Tests.Worlds.SceneTools;

public sealed class VXMonoEventBehavorTests : IDisposable
{
    private readonly World _world = new();
    private readonly ScriptHost _scripts = new();

    public void Dispose()
    {
        _world.Dispose();
        _scripts.Dispose();
    }

    [Fact]
    public void ScriptHearsOfEachContactUntilItsFunctionIsTakenAway()
    {
        GameObject door = new("door");
        VXMonoEventBehavor events = door.AddComponent<VXMonoEventBehavor>();
        Collider visitor = new GameObject("visitor").AddComponent<BoxCollider>();
        events.OnTriggerEnter(visitor); // nobody listens yet

        _scripts.Run("functions = setmetatable({}, { __mode = 'k' }) calls = ''");
        events.SetCallBack(Reference("function(other, kind) error('on purpose') end"));
        events.OnTriggerEnter(visitor);
        events.SetCallBack(Reference("function(other, kind) calls = calls .. type(other) .. kind end"));
        events.OnTriggerEnter(visitor);
        events.OnTriggerExit(visitor);
        Assert.Equal("userdata1userdata0", _scripts.Run("return calls"));
        Assert.Single(_scripts.Errors);

        door.DestroyNow();
        Assert.Equal("nil", _scripts.Run("collectgarbage() return next(functions)"));
    }

    [Fact]
    public void FunctionGoesWithAnObjectThatNeverWasActive()
    {
        GameObject door = new("door");
        door.SetActive(false);
        _scripts.Run("functions = setmetatable({}, { __mode = 'k' })");
        door.AddComponent<VXMonoEventBehavor>().SetCallBack(Reference("function() end"));
        door.DestroyNow();
        Assert.Equal("nil", _scripts.Run("collectgarbage() return next(functions)"));
    }

    private LuaFunctionRef Reference(string function)
    {
        nint L = _scripts.L;
        LuaNativeApi.DoString(L, $"local f = {function}; functions[f] = true; return f");
        LuaFunctionRef reference = LuaFunctionRef.FromArgument(L, -1)!;
        LuaNativeApi.Pop(L, 1);
        return reference;
    }
}
