using Client.Actors;
using Client.Actors.Behaviours;
using Client.Lua;
using Client.Timers;
using static Client.Lua.LuaResult;

namespace Client.Script;

/// <summary>Makes actors, moves them, and watches where they are. The first argument is the actor's scene object.</summary>
/// <remarks>A function as the last argument of a motion hears of its end, as a number of <see cref="ObjectBehaviorEndReason"/>.</remarks>
public static partial class GameUtil
{
    /// <summary>Makes an object an actor: its script table, the object, whether it is the player's own.</summary>
    public static int AddVXObjectComponent(nint L)
    {
        VXObjectComponent actor = LuaArgument.Bound<GameObject>(L, 2).AddComponent<VXObjectComponent>();
        actor.InitObjRef(Keep(L, 1), LuaNativeApi.lua_toboolean(L, 3));
        return 0;
    }

    /// <summary>Walks to a place as a server told: target, start, direction, speed, time of the start, a number without effect.</summary>
    public static int AddMoveBehavior(nint L)
    {
        CheckArguments(L, "AddMoveBehavior", "gameobject", "vector3", "vector3", "int", "float", "double", "int", "function");
        ActorAt(L).AddMoveBehavior(
            LuaHelper.ToVector3(L, 2), LuaHelper.ToVector3(L, 3), LuaNativeApi.lua_tointeger(L, 4), LuaNativeApi.ToFloat(L, 5), LuaNativeApi.lua_tonumber(L, 6), CallbackAt(L, 8));
        return 0;
    }

    /// <summary>Turns to a direction with a speed in degrees per second.</summary>
    public static int AddTurnBehavior(nint L)
    {
        CheckArguments(L, "AddTurnBehavior", "gameobject", "vector3", "float", "function");
        ActorAt(L).AddTurnBehavior(LuaHelper.ToVector3(L, 2), LuaNativeApi.ToFloat(L, 3), CallbackAt(L, 4));
        return 0;
    }

    /// <summary>Turns to a direction in some seconds.</summary>
    public static int AddTurnBehavior2(nint L)
    {
        CheckArguments(L, "AddTurnBehavior", "gameobject", "vector3", "float", "function");
        ActorAt(L).AddTurnBehavior2(LuaHelper.ToVector3(L, 2), LuaNativeApi.ToFloat(L, 3), CallbackAt(L, 4));
        return 0;
    }

    /// <summary>Ends what an actor does of a kind, see <see cref="ObjectBehaviorKind"/>.</summary>
    public static int RemoveBehavior(nint L)
    {
        CheckArguments(L, "RemoveBehavior", "gameobject", "number");
        ActorAt(L).RemoveBehavior((ObjectBehaviorKind)LuaNativeApi.lua_tointeger(L, 2));
        return 0;
    }

    /// <summary>Ends all that an actor does, without telling the scripts.</summary>
    public static int ClearAllBehavior(nint L)
    {
        CheckArguments(L, "RemoveBehavior", "gameobject");
        ActorAt(L).ClearAllBehavior();
        return 0;
    }

    /// <summary>Chooses whether moves leave the actor's direction alone.</summary>
    public static int LockTarget(nint L)
    {
        CheckArguments(L, "LockTarget", "gameobject", "boolean");
        ActorAt(L).LockTarget = LuaNativeApi.lua_toboolean(L, 2);
        return 0;
    }

    /// <summary>Sets the field "m_DistToHost" of the actor's script table.</summary>
    public static int CalcDistToHost(nint L)
    {
        VXObjectComponent actor = ActorAt(L);
        if (!actor.IsHost)
            actor.CalcDistToHost();
        return 0;
    }

    /// <summary>Adds a region that the actor watches: its number, then its lowest and highest x and z.</summary>
    public static int AddRegion(nint L)
    {
        ActorAt(L).AddRegion(LuaNativeApi.lua_tointeger(L, 2), LuaNativeApi.ToFloat(L, 3), LuaNativeApi.ToFloat(L, 4), LuaNativeApi.ToFloat(L, 5), LuaNativeApi.ToFloat(L, 6));
        return 0;
    }

    public static int ClearRegions(nint L)
    {
        ActorAt(L).ClearRegions();
        return 0;
    }

    /// <summary>Calls a function after some seconds, once or again and again, with one argument.</summary>
    public static int AddTimer(nint L)
        => AddTimer(L, TimerKind.FrameTime, speed: 1f, callbackIndex: 4);

    /// <summary>As <see cref="AddTimer(nint)"/>, by a clock that runs at a speed of its own.</summary>
    public static int AddSkillTimer(nint L) => AddTimer(L, TimerKind.ScaledClock, LuaNativeApi.ToFloat(L, 4), callbackIndex: 5);

    public static int RemoveTimer(nint L)
    {
        ActorAt(L).RemoveTimer(LuaNativeApi.lua_tointeger(L, 2));
        return 0;
    }

    public static int ResetTimer(nint L)
    {
        ActorAt(L).ResetTimer(LuaNativeApi.lua_tointeger(L, 2));
        return 0;
    }

    public static int SetTimerSpeed(nint L)
    {
        TimerOwnerAt(L).SetTimerSpeed(LuaNativeApi.lua_tointeger(L, 2), LuaNativeApi.ToFloat(L, 3));
        return 0;
    }

    private static int AddTimer(nint L, TimerKind kind, float speed, int callbackIndex)
    {
        VXObjectComponent owner = TimerOwnerAt(L);
        if (LuaArgument.IsAbsent(L, callbackIndex))
            throw new LuaException("AddTimer, cb is wrong");
        int argument = LuaArgument.IsAbsent(L, callbackIndex + 1) ? LuaRefConst.NoRef : Keep(L, callbackIndex + 1);
        return Give(L, owner.AddTimer(LuaNativeApi.ToFloat(L, 2), LuaNativeApi.lua_toboolean(L, 3), Keep(L, callbackIndex), argument, kind, speed));
    }

    private static VXObjectComponent TimerOwnerAt(nint L)
    {
        GameObject owner = LuaArgument.Bound<GameObject>(L, 1, "objptr");
        return owner.GetComponent<VXObjectComponent>() ?? throw new LuaException($"{owner.Name}has no VXObjectComponent");
    }

    private static VXObjectComponent ActorAt(nint L)
        => LuaArgument.Bound<GameObject>(L, 1).GetComponent<VXObjectComponent>() ?? throw new LuaException("Lua traceback:");

    private static int Keep(nint L, int index)
    {
        LuaNativeApi.lua_pushvalue(L, index);
        return LuaNativeApi.luaL_ref(L, LuaPseudoIndex.Registry);
    }

    private static ObjectComponentCallback? CallbackAt(nint L, int index)
    {
        if (LuaFunctionRef.FromArgument(L, index) is not { } function)
            return null;
        return reason =>
        {
            if (reason == ObjectBehaviorEndReason.Cleared)
                function.Release();
            else
                function.CallOnce((int)reason);
        };
    }

    /// <summary>Raises an error for the first argument that isn't of its type. A function may be left out.</summary>
    private static void CheckArguments(nint L, string function, params ReadOnlySpan<string> types)
    {
        for (int i = 1; i <= types.Length; i++)
        {
            bool isRight = types[i - 1] switch
            {
                "gameobject" => LuaNativeApi.lua_isuserdata(L, i),
                "vector3" or "table" => LuaNativeApi.IsTable(L, i),
                "boolean" or "bool" => LuaNativeApi.IsBoolean(L, i),
                "string" => LuaNativeApi.lua_isstring(L, i),
                "function" => LuaNativeApi.lua_gettop(L) < i || LuaNativeApi.IsFunction(L, i),
                _ => LuaNativeApi.lua_isnumber(L, i),
            };
            if (!isRight)
                LuaArgument.Check(false, $"{function}: param {i} must be {types[i - 1]}");
        }
    }
}
