using Client.Lua;

namespace Client.Res.Parking;

/// <summary>Marks an object of a pool and ties it to the script table that fills it with content.</summary>
[ForScripts]
public sealed class PoolObject : Component
{
    public string poolName = "";

    /// <summary>Whether the object waits in its pool.</summary>
    public bool isPooled;

    private LuaReference? _script;

    /// <summary>Whose object it is.</summary>
    internal PrefabPool? Pool { get; set; }

    /// <summary>The registry reference to the script's table; each clone gets its own.</summary>
    public int luaObj => _script?.Ref ?? LuaRefConst.NoRef;

    /// <summary>Ties another table to the object and lets the one before go.</summary>
    public void SetLuaObj(LuaReference? script)
    {
        _script?.Release();
        _script = script;
    }

    /// <summary>Has the scripts make a table for this object, which they answer with <see cref="SetLuaObj"/>.</summary>
    public void CreateluaObj() => ScriptFunction.Call("PoolObjectCreateLuaObj", poolName, this);

    /// <summary>Calls a function of the script's table; nothing happens without one.</summary>
    [NotForScripts]
    public void LuaDoFunc(string functionName, ScriptValue argument)
    {
        if (_script is not null)
            ScriptFunction.Call("PoolObjectDoFunc", _script, functionName, argument);
    }

    /// <remarks>Not left to the destroy callback, which objects that never left their pool don't get.</remarks>
    protected override void ReleaseResources()
    {
        base.ReleaseResources();
        SetLuaObj(null);
        if (!isPooled)
            Pool?.Forget();
    }
}
