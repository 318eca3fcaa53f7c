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
        string name = LuaArgument.Text(L, 1, "ConfigBinManager.GetConfig: param 1");
        int count = 0;
        LuaNativeApi.lua_createtable(L, 0, 0);
        foreach (IMessage row in ConfigBinManager.Instance.FindRows(name) ?? throw new LuaException($"the game has no table \"{name}\""))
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
}
