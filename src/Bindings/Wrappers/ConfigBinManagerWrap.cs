using Client.Data.Tables;
using Client.Lua;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Bindings.Wrappers;

/// <summary>Gives scripts the game's tables.</summary>
internal static partial class ConfigBinManagerWrap
{
    /// <summary>The rows of a table such as "ItemData", with their fields by name. Each call makes them anew, so keep them.</summary>
    public static int GetConfig(nint L)
    {
        int count = 0;
        LuaNativeApi.lua_createtable(L, 0, 0);
        foreach (IMessage row in Rows(LuaNativeApi.ToString(L, 1)))
        {
            LuaNativeApi.lua_createtable(L, 0, 0);
            foreach (FieldDescriptor field in row.Descriptor.Fields.InDeclarationOrder())
            {
                LuaHelper.PushValue(L, field.Accessor.GetValue(row));
                LuaNativeApi.lua_setfield(L, -2, field.Name);
            }
            LuaNativeApi.lua_rawseti(L, -2, ++count);
        }
        return 1;
    }

    private static IEnumerable<IMessage> Rows(string? table)
    {
        ConfigBinManager tables = ConfigBinManager.Instance;
        return table switch
        {
            "Buff" => tables.GetConfig<BuffConfig>()!.Items,
            "BuffEffect" => tables.GetConfig<BuffEffectConfig>()!.Items,
            "ItemData" => tables.GetConfig<ItemDataConfig>()!.Items,
            "Skill" => tables.GetConfig<SkillConfig>()!.Items,
            "SkillCondition" => tables.GetConfig<SkillConditionConfig>()!.Items,
            _ => throw new LuaException($"the game has no table \"{table}\""),
        };
    }
}
