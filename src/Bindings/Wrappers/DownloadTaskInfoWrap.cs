using Client.Lua;
using Client.Update.Downloads;

namespace Bindings.Wrappers;

/// <remarks>Sizes are numbers that scripts reckon with, not ids.</remarks>
internal static partial class DownloadTaskInfoWrap
{
    public static int get_totalSize(nint L) => PushSize(L, Receiver(L).totalSize);

    public static int get_finishedSize(nint L) => PushSize(L, Receiver(L).finishedSize);

    private static DownloadTaskInfo Receiver(nint L) => LuaArgument.Boxed<DownloadTaskInfo>(L);

    private static int PushSize(nint L, long bytes)
    {
        LuaNativeApi.lua_pushnumber(L, bytes);
        return 1;
    }
}
