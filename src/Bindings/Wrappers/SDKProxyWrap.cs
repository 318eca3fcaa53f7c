using Client.Lua;
using Client.Sdk;

namespace Bindings.Wrappers;

internal static partial class SDKProxyWrap
{
    /// <summary>The channel's implementation, as an object of the class that argument 1 names if it does; nil without one.</summary>
    public static int GetSdkInterface(nint L)
    {
        IRQSDK? sdk = SDKProxy.GetSdkInterface();
        return LuaNativeApi.lua_isstring(L, 1)
            ? LuaHelper.PushObject(L, sdk, LuaNativeApi.ToString(L, 1)!)
            : LuaHelper.PushObject(L, sdk);
    }
}
