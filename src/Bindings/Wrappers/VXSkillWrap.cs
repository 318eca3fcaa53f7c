using Client.Lua;
using Client.Skills.Tables;
using static Client.Lua.LuaResult;

namespace Bindings.Wrappers;

internal static partial class VXSkillWrap
{
    /// <summary>Two numbers: from how near and from how far it can be used.</summary>
    public static int GetDistanceRange(nint L)
    {
        VXSkill skill = LuaArgument.Object<VXSkill>(L, 1);
        return Give(L, skill.MinDisplace, skill.MaxDisplace);
    }

    /// <summary>Each force as a result of its own.</summary>
    public static int GetForceParams(nint L)
    {
        VXSkill skill = LuaArgument.Object<VXSkill>(L, 1);
        LuaNativeApi.lua_checkstack(L, skill.ForceParams.Count);
        foreach (string force in skill.ForceParams)
            LuaNativeApi.PushString(L, force);
        return skill.ForceParams.Count;
    }

    /// <summary>The first jump within a part: type, start, end, share of the way up, height; nil when there is none.</summary>
    public static int GetMoveJumpInfo(nint L)
    {
        if (LuaArgument.Object<VXSkill>(L, 1).FindMoveJumpInfo(LuaNativeApi.lua_tointeger(L, 2)) is { } jump)
            return Give(L, jump.Type, jump.BeginTime, jump.EndTime, jump.UpTimeRatio, jump.UpDisplace);
        LuaNativeApi.lua_pushnil(L);
        return 1;
    }
}
