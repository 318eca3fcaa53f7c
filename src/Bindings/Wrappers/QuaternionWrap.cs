using Client.Lua;

namespace Bindings.Wrappers;

internal static partial class QuaternionWrap
{
    /// <summary>Turns a vector, or puts two rotations together: the right one happens first.</summary>
    public static int __mul(nint L)
    {
        Quaternion left = LuaArgument.Value<Quaternion>(L, 1);
        if (LuaNativeApi.IsTable(L, 2))
            LuaHelper.PushRecord(L, Vector3.Transform(LuaHelper.ToRecord<Vector3>(L, 2), left));
        else
            LuaHelper.PushObject(L, left * LuaArgument.Value<Quaternion>(L, 2), nameof(Quaternion));
        return 1;
    }
}
