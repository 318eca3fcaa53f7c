using Client.Lua;
using Client.Skills.Tables;
using static Client.Lua.LuaResult;

namespace Bindings.Wrappers;

/// <summary>The short forms of some members that older scripts use.</summary>
internal static partial class VXPerformWrap
{
    public static int get_type(nint L)
    {
        VXPerform perform = Perform(L);
        return Give(L, perform.Type, perform.Type2);
    }

    public static int get_id(nint L) => Give(L, Perform(L).ID);

    public static int get_ttl(nint L) => Give(L, Perform(L).TTL);

    public static int get_anm_name(nint L) => Give(L, Perform(L).AnmName);

    /// <summary>All of them, each as a result of its own.</summary>
    public static int get_skill_gfx_ids(nint L)
    {
        int[] ids = Perform(L).SkillGfxIDs;
        return Give(L, ids[0], ids[1], ids[2], ids[3]);
    }

    private static VXPerform Perform(nint L) => LuaArgument.Object<VXPerform>(L, 1);
}
