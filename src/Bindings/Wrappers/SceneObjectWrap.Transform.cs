using Client.Lua;

namespace Bindings.Wrappers;

/// <summary>The members of the transform. Other places in the tree are given and taken as their scene objects.</summary>
internal static partial class SceneObjectWrap
{
    public static int get_ChildCount(nint L)
    {
        LuaNativeApi.lua_pushinteger(L, TransformOf(L).ChildCount);
        return 1;
    }

    public static int get_HasChanged(nint L)
    {
        LuaNativeApi.lua_pushboolean(L, TransformOf(L).HasChanged);
        return 1;
    }

    public static int set_HasChanged(nint L)
    {
        TransformOf(L).HasChanged = LuaNativeApi.lua_toboolean(L, 2);
        return 0;
    }

    public static int get_EulerAngles(nint L)
    {
        LuaHelper.PushVector3(L, TransformOf(L).EulerAngles);
        return 1;
    }

    public static int set_EulerAngles(nint L)
    {
        TransformOf(L).EulerAngles = LuaHelper.ToVector3(L, 2);
        return 0;
    }

    public static int get_Forward(nint L)
    {
        LuaHelper.PushVector3(L, TransformOf(L).Forward);
        return 1;
    }

    public static int set_Forward(nint L)
    {
        TransformOf(L).Forward = LuaHelper.ToVector3(L, 2);
        return 0;
    }

    public static int get_LocalEulerAngles(nint L)
    {
        LuaHelper.PushVector3(L, TransformOf(L).LocalEulerAngles);
        return 1;
    }

    public static int set_LocalEulerAngles(nint L)
    {
        TransformOf(L).LocalEulerAngles = LuaHelper.ToVector3(L, 2);
        return 0;
    }

    public static int get_LocalPosition(nint L)
    {
        LuaHelper.PushVector3(L, TransformOf(L).LocalPosition);
        return 1;
    }

    public static int set_LocalPosition(nint L)
    {
        TransformOf(L).LocalPosition = LuaHelper.ToVector3(L, 2);
        return 0;
    }

    public static int get_LocalScale(nint L)
    {
        LuaHelper.PushVector3(L, TransformOf(L).LocalScale);
        return 1;
    }

    public static int set_LocalScale(nint L)
    {
        TransformOf(L).LocalScale = LuaHelper.ToVector3(L, 2);
        return 0;
    }

    public static int get_LossyScale(nint L)
    {
        LuaHelper.PushVector3(L, TransformOf(L).LossyScale);
        return 1;
    }

    public static int get_Position(nint L)
    {
        LuaHelper.PushVector3(L, TransformOf(L).Position);
        return 1;
    }

    public static int set_Position(nint L)
    {
        TransformOf(L).Position = LuaHelper.ToVector3(L, 2);
        return 0;
    }

    public static int get_Right(nint L)
    {
        LuaHelper.PushVector3(L, TransformOf(L).Right);
        return 1;
    }

    public static int set_Right(nint L)
    {
        TransformOf(L).Right = LuaHelper.ToVector3(L, 2);
        return 0;
    }

    public static int get_Up(nint L)
    {
        LuaHelper.PushVector3(L, TransformOf(L).Up);
        return 1;
    }

    public static int set_Up(nint L)
    {
        TransformOf(L).Up = LuaHelper.ToVector3(L, 2);
        return 0;
    }

    public static int get_LocalRotation(nint L)
    {
        LuaHelper.PushObject(L, TransformOf(L).LocalRotation, nameof(Quaternion));
        return 1;
    }

    public static int set_LocalRotation(nint L)
    {
        TransformOf(L).LocalRotation = LuaArgument.Value<Quaternion>(L, 2);
        return 0;
    }

    public static int get_Rotation(nint L)
    {
        LuaHelper.PushObject(L, TransformOf(L).Rotation, nameof(Quaternion));
        return 1;
    }

    public static int set_Rotation(nint L)
    {
        TransformOf(L).Rotation = LuaArgument.Value<Quaternion>(L, 2);
        return 0;
    }

    public static int get_LocalToWorld(nint L)
    {
        LuaHelper.PushObject(L, TransformOf(L).LocalToWorld, nameof(Matrix4x4));
        return 1;
    }

    public static int get_WorldToLocal(nint L)
    {
        LuaHelper.PushObject(L, TransformOf(L).WorldToLocal, nameof(Matrix4x4));
        return 1;
    }

    public static int get_Parent(nint L) => Push(L, TransformOf(L).Parent?.GameObject);

    public static int set_Parent(nint L)
    {
        TransformOf(L).Parent = LuaNativeApi.IsNil(L, 2) ? null : Target(L, 2).Transform;
        return 0;
    }

    public static int get_Root(nint L) => Push(L, TransformOf(L).Root.GameObject);

    public static int GetChild(nint L) => Push(L, TransformOf(L).GetChild(LuaNativeApi.lua_tointeger(L, 2)).GameObject);

    public static int IsChildOf(nint L)
    {
        LuaNativeApi.lua_pushboolean(L, TransformOf(L).IsChildOf(Target(L, 2).Transform));
        return 1;
    }

    public static int DetachChildren(nint L)
    {
        TransformOf(L).DetachChildren();
        return 0;
    }

    public static int TransformPoint(nint L)
    {
        LuaHelper.PushVector3(L, TransformOf(L).TransformPoint(LuaHelper.ToVector3(L, 2)));
        return 1;
    }

    public static int InverseTransformPoint(nint L)
    {
        LuaHelper.PushVector3(L, TransformOf(L).InverseTransformPoint(LuaHelper.ToVector3(L, 2)));
        return 1;
    }

    public static int TransformDirection(nint L)
    {
        LuaHelper.PushVector3(L, TransformOf(L).TransformDirection(LuaHelper.ToVector3(L, 2)));
        return 1;
    }

    public static int InverseTransformDirection(nint L)
    {
        LuaHelper.PushVector3(L, TransformOf(L).InverseTransformDirection(LuaHelper.ToVector3(L, 2)));
        return 1;
    }

    public static int Translate(nint L)
    {
        TransformOf(L).Translate(LuaHelper.ToVector3(L, 2), (Space)LuaNativeApi.lua_tointeger(L, 3));
        return 0;
    }

    public static int LookAt(nint L)
    {
        TransformOf(L).LookAt(LuaHelper.ToVector3(L, 2), LuaArgument.IsAbsent(L, 3) ? Axis.Up : LuaHelper.ToVector3(L, 3));
        return 0;
    }

    public static int RotateAround(nint L)
    {
        TransformOf(L).RotateAround(LuaHelper.ToVector3(L, 2), LuaHelper.ToVector3(L, 3), LuaNativeApi.ToFloat(L, 4));
        return 0;
    }
}
