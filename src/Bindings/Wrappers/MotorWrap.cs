using Client.Actors.Motors;
using Client.Lua;

namespace Bindings.Wrappers;

internal static partial class MotorWrap
{
    /// <summary>Flies to a vector or after an object: a vector without effect, the destination, speed, seconds, tolerance, callback.</summary>
    public static int Fly(nint L)
    {
        Motor target = LuaArgument.Object<Motor>(L, 1);
        LuaArgument.Check(LuaNativeApi.IsFunction(L, 7), "Motor.Fly #7 must be function");
        bool isPosition = LuaNativeApi.IsTable(L, 3);
        object? destination = null;
        LuaArgument.Check(
            isPosition || (LuaHelper.TryGetObject(LuaNativeApi.lua_touserdata(L, 3), out destination) && destination is GameObject or Component),
            "Motor.Fly #3 must be a vector or an object");
        float speed = LuaNativeApi.ToFloat(L, 4), duration = LuaNativeApi.ToFloat(L, 5), tolerance = LuaNativeApi.ToFloat(L, 6);
        LuaFunctionRef? ended = LuaFunctionRef.FromArgument(L, 7);
        if (isPosition)
            target.Fly(LuaHelper.ToRecord<Vector3>(L, 3), speed, duration, tolerance, ended);
        else
            target.Fly(TransformOf(destination), speed, duration, tolerance, ended);
        return 0;
    }

    private static Transform? TransformOf(object? destination) => destination switch
    {
        GameObject found when found.Exists() => found.Transform,
        Component found when found.Exists() => found.Transform,
        _ => null,
    };
}
