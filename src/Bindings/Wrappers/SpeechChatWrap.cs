using Client.Chat.Voice;
using Client.Lua;

namespace Bindings.Wrappers;

internal static partial class SpeechChatWrap
{
    public static int SetLuaCallback(nint L)
    {
        SpeechChat speech = LuaArgument.Object<SpeechChat>(L, 1);
        if (!LuaNativeApi.IsTable(L, 2))
            throw new LuaException("SetMsgTable #2 must be a table");
        speech.SetLuaCallback(LuaReference.To(L, 2));
        return 0;
    }
}
