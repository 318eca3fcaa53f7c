using Client.Lua;
using Client.UI.Models;
using static Client.Lua.LuaResult;

namespace Client.Script;

/// <summary>The characters that panels show.</summary>
public static partial class GameUtil
{
    public static int GetAllEUIModelCamStatus(nint L) => Give(L, EUIModel.enable_all_model_cam);

    public static int SetAllEUIModelCamStatus(nint L) => Do(() => EUIModel.enable_all_model_cam = LuaNativeApi.lua_toboolean(L, 1));

    /// <summary>Shows the characters of the topmost panel only; to be called when panels have changed their order.</summary>
    public static int EUIModelLayerResort(nint L) => Do(EUIModelLayerHelper.instance.RefreshModelVisibility);

    /// <summary>Samples a pixel.</summary>
    public static int SetEUIModel2AntiAliasing(nint L) => Do(() => EUIModel2.antiAliasing = (int)LuaNativeApi.lua_tonumber(L, 1));
}
