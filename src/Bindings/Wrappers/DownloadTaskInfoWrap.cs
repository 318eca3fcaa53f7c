using Client.Lua;
using Client.Update.Downloads;

namespace Bindings.Wrappers;

/// <remarks>Sizes are numbers that scripts reckon with, not ids.</remarks>
internal static partial class DownloadTaskInfoWrap
{
    public static int get_totalSize(nint L) => LuaResult.Give(L, Receiver(L).totalSize);

    public static int get_finishedSize(nint L) => LuaResult.Give(L, Receiver(L).finishedSize);

    private static DownloadTaskInfo Receiver(nint L) => LuaArgument.Boxed<DownloadTaskInfo>(L);
}
