using Client.Lua;

namespace Bindings.Wrappers;

/// <summary>The members of the transform. Other places in the tree are given and taken as their scene objects.</summary>
internal static partial class SceneObjectWrap
{
    public static int get_ChildCount(nint L)
    {
        LuaNativeApi.lua_pushinteger(L, Place(L).ChildCount);
        return 1;
    }

    public static int get_HasChanged(nint L)
    {
        LuaNativeApi.lua_pushboolean(L, Place(L).HasChanged);
        return 1;
    }

    public static int set_HasChanged(nint L)
    {
        Place(L).HasChanged = LuaNativeApi.lua_toboolean(L, 2);
        return 0;
    }

    public static int get_EulerAngles(nint L)
    {
        LuaHelper.PushVector3(L, Place(L).EulerAngles);
        return 1;
    }

    public static int set_EulerAngles(nint L)
    {
        Place(L).EulerAngles = LuaHelper.ToVector3(L, 2);
        return 0;
    }

    public static int get_Forward(nint L)
    {
        LuaHelper.PushVector3(L, Place(L).Forward);
        return 1;
    }

    public static int set_Forward(nint L)
    {
        Place(L).Forward = LuaHelper.ToVector3(L, 2);
        return 0;
    }

    public static int get_LocalEulerAngles(nint L)
    {
        LuaHelper.PushVector3(L, Place(L).LocalEulerAngles);
        return 1;
    }

    public static int set_LocalEulerAngles(nint L)
    {
        Place(L).LocalEulerAngles = LuaHelper.ToVector3(L, 2);
        return 0;
    }

    public static int get_LocalPosition(nint L)
    {
        LuaHelper.PushVector3(L, Place(L).LocalPosition);
        return 1;
    }

    public static int set_LocalPosition(nint L)
    {
        Place(L).LocalPosition = LuaHelper.ToVector3(L, 2);
        return 0;
    }

    public static int get_LocalScale(nint L)
    {
        LuaHelper.PushVector3(L, Place(L).LocalScale);
        return 1;
    }

    public static int set_LocalScale(nint L)
    {
        Place(L).LocalScale = LuaHelper.ToVector3(L, 2);
        return 0;
    }

    public static int get_LossyScale(nint L)
    {
        LuaHelper.PushVector3(L, Place(L).LossyScale);
        return 1;
    }

    public static int get_Position(nint L)
    {
        LuaHelper.PushVector3(L, Place(L).Position);
        return 1;
    }

    public static int set_Position(nint L)
    {
        Place(L).Position = LuaHelper.ToVector3(L, 2);
        return 0;
    }

    public static int get_Right(nint L)
    {
        LuaHelper.PushVector3(L, Place(L).Right);
        return 1;
    }

    public static int set_Right(nint L)
    {
        Place(L).Right = LuaHelper.ToVector3(L, 2);
        return 0;
    }

    public static int get_Up(nint L)
    {
        LuaHelper.PushVector3(L, Place(L).Up);
        return 1;
    }

    public static int set_Up(nint L)
    {
        Place(L).Up = LuaHelper.ToVector3(L, 2);
        return 0;
    }

    public static int get_LocalRotation(nint L)
    {
        LuaHelper.PushObject(L, Place(L).LocalRotation, nameof(Quaternion));
        return 1;
    }

    public static int set_LocalRotation(nint L)
    {
        Place(L).LocalRotation = LuaArgument.Value<Quaternion>(L, 2);
        return 0;
    }

    public static int get_Rotation(nint L)
    {
        LuaHelper.PushObject(L, Place(L).Rotation, nameof(Quaternion));
        return 1;
    }

    public static int set_Rotation(nint L)
    {
        Place(L).Rotation = LuaArgument.Value<Quaternion>(L, 2);
        return 0;
    }

    public static int get_LocalToWorld(nint L)
    {
        LuaHelper.PushObject(L, Place(L).LocalToWorld, nameof(Matrix4x4));
        return 1;
    }

    public static int get_WorldToLocal(nint L)
    {
        LuaHelper.PushObject(L, Place(L).WorldToLocal, nameof(Matrix4x4));
        return 1;
    }

    public static int get_Parent(nint L) => Push(L, Place(L).Parent?.GameObject);

    public static int set_Parent(nint L)
    {
        Place(L).Parent = LuaNativeApi.IsNil(L, 2) ? null : Target(L, 2).Transform;
        return 0;
    }

    public static int get_Root(nint L) => Push(L, Place(L).Root.GameObject);

    public static int GetChild(nint L) => Push(L, Place(L).GetChild(LuaNativeApi.lua_tointeger(L, 2)).GameObject);

    public static int IsChildOf(nint L)
    {
        LuaNativeApi.lua_pushboolean(L, Place(L).IsChildOf(Target(L, 2).Transform));
        return 1;
    }

    public static int DetachChildren(nint L)
    {
        Place(L).DetachChildren();
        return 0;
    }

    public static int TransformPoint(nint L)
    {
        LuaHelper.PushVector3(L, Place(L).TransformPoint(LuaHelper.ToVector3(L, 2)));
        return 1;
    }

    public static int InverseTransformPoint(nint L)
    {
        LuaHelper.PushVector3(L, Place(L).InverseTransformPoint(LuaHelper.ToVector3(L, 2)));
        return 1;
    }

    public static int TransformDirection(nint L)
    {
        LuaHelper.PushVector3(L, Place(L).TransformDirection(LuaHelper.ToVector3(L, 2)));
        return 1;
    }

    public static int InverseTransformDirection(nint L)
    {
        LuaHelper.PushVector3(L, Place(L).InverseTransformDirection(LuaHelper.ToVector3(L, 2)));
        return 1;
    }

    public static int Translate(nint L)
    {
        Place(L).Translate(LuaHelper.ToVector3(L, 2), (Space)LuaNativeApi.lua_tointeger(L, 3));
        return 0;
    }

    public static int LookAt(nint L)
    {
        Place(L).LookAt(LuaHelper.ToVector3(L, 2), LuaArgument.IsAbsent(L, 3) ? Axis.Up : LuaHelper.ToVector3(L, 3));
        return 0;
    }

    public static int RotateAround(nint L)
    {
        Place(L).RotateAround(LuaHelper.ToVector3(L, 2), LuaHelper.ToVector3(L, 3), LuaNativeApi.ToFloat(L, 4));
        return 0;
    }
}
