using Bindings;
using Client.Core;
using Client.Lua;

namespace Client.Tests.Lua;

/// <summary>A Lua state as the program has it, for one test.</summary>
internal sealed class ScriptHost : IDisposable
{
    private readonly List<string> _errors = [];

    /// <param name="classes">The classes to bind; none: those of the program.</param>
    public ScriptHost(LuaClassSource? classes = null)
    {
        Engine.MainThread.Claim();
        Engine.Log.ReceivedAnyThread += Note;
        BoundClasses.Install();
        if (classes is not null)
            LuaClassRegistrar.Use(classes);
        State = LuaState.Open();
        Run("""
            function _Vector2Ctor_(x, y) return { x = x, y = y } end
            function _Vector3Ctor_(x, y, z) return { x = x, y = y, z = z } end
            function _Vector4Ctor_(x, y, z, w) return { x = x, y = y, z = z, w = w } end
            function _RectCtor_(x, y, width, height) return { x = x, y = y, width = width, height = height } end
            """);
    }

    public LuaState State { get; }

    public nint L => State.GetL();

    /// <summary>Errors logged since the start.</summary>
    public IReadOnlyList<string> Errors => _errors;

    /// <summary>Runs a script and gives its first result as text; an error gives its message.</summary>
    public string? Run(string script)
    {
        int top = LuaNativeApi.lua_gettop(L);
        LuaNativeApi.DoString(L, script);
        LuaNativeApi.GetGlobal(L, "tostring");
        if (LuaNativeApi.lua_gettop(L) == top + 1)
            LuaNativeApi.lua_pushnil(L);
        else
            LuaNativeApi.lua_pushvalue(L, top + 1);
        LuaNativeApi.lua_call(L, 1, 1);
        string? result = LuaNativeApi.ToString(L, -1);
        LuaNativeApi.lua_settop(L, top);
        return result;
    }

    public void Define(string name, LuaCFunction function)
    {
        LuaNativeApi.PushCFunction(L, function);
        LuaNativeApi.SetGlobal(L, name);
    }

    public void Dispose()
    {
        Engine.Log.ReceivedAnyThread -= Note;
        State.Dispose();
    }

    private void Note(string message, string stackTrace, Engine.LogKind kind)
    {
        if (kind is Engine.LogKind.Error or Engine.LogKind.Exception)
            _errors.Add(message);
    }
}
