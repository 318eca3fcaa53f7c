using Client.Chat.Patterns;
using Client.Lua;
using Client.Net;
using Client.Net.Buffers;

namespace Client.Chat.Markup;

/// <summary>The functions of the chat panel's script that the conversions ask.</summary>
public static partial class VXChatUtility
{
    private static int _messageTable = LuaRefConst.NoRef, _selfTable = LuaRefConst.NoRef;

    /// <summary>The state that the references belong to.</summary>
    private static LuaState? _scripts;

    /// <summary>Names the table with the functions and the table that each of them gets first, by their registry references.</summary>
    public static void SetMsgTable(int messageTable, int selfTable)
    {
        if (LuaStateHolder.state is not { } state)
            return;
        if (state == _scripts)
        {
            LuaNativeApi.Unref(state.GetL(), _messageTable);
            LuaNativeApi.Unref(state.GetL(), _selfTable);
        }
        (_scripts, _messageTable, _selfTable) = (state, messageTable, selfTable);
    }

    /// <summary>Lets the scripts read the item data that came with a message.</summary>
    /// <returns>What they say about it; none when they can't.</returns>
    public static string[]? S2CItem_ParseData(Octets? data)
    {
        using ScriptCall call = Begin(nameof(S2CItem_ParseData));
        if (!call.IsPossible)
            return null;
        LuaHelper.PushObject(call.L, data, nameof(Octets));
        if (!call.Run(1, 1))
            return null;
        if (!LuaNativeApi.IsTable(call.L, -1))
            throw new LuaException("S2CItem_ParseData: #1 must be table");
        return LuaArgument.List(call.L, LuaNativeApi.lua_gettop(call.L), TextOf);
    }

    /// <summary>Lets the scripts write out what stands in braces.</summary>
    public static string FormatHtmlText(string key, string value1, string value2)
    {
        using ScriptCall call = Begin(nameof(FormatHtmlText));
        if (!call.IsPossible)
            return $"(None:{key},{value1},{value2})";
        LuaNativeApi.PushString(call.L, key);
        LuaNativeApi.PushString(call.L, value1);
        LuaNativeApi.PushString(call.L, value2);
        return call.Run(3, 1) ? LuaNativeApi.ToString(call.L, -1) ?? "" : "";
    }

    /// <summary>Tells the scripts that a player has clicked a link.</summary>
    public static void OnClickHTML(Component link, string text)
    {
        using ScriptCall call = Begin(nameof(OnClickHTML));
        if (!call.IsPossible)
            return;
        LuaHelper.PushObject(call.L, link.GameObject);
        LuaNativeApi.PushString(call.L, text);
        call.Run(2, 0);
    }

    /// <summary>Lets the scripts write an item link; none when they don't know such an item.</summary>
    /// <param name="isInput">Whether the text is on its way to the server.</param>
    /// <param name="data">What the server gets beside the text.</param>
    private static string? FormatItemLink(string link, string type, string value1, string value2, bool isInput, out Octets? data)
    {
        data = null;
        using ScriptCall call = Begin("ChatItemFormatter");
        if (!call.IsPossible)
            return null;
        LuaNativeApi.PushString(call.L, link);
        LuaNativeApi.PushString(call.L, type);
        LuaNativeApi.PushString(call.L, value1);
        LuaNativeApi.PushString(call.L, value2);
        LuaNativeApi.lua_pushboolean(call.L, isInput);
        if (!call.Run(5, 3))
            return null;
        if (LuaHelper.TryGetObject(LuaNativeApi.lua_touserdata(call.L, -2), out object? found) && found is not null)
            data = found as Octets ?? throw new LuaException($"ChatItemFormatter: #2 must be {nameof(Octets)}, not {found.GetType().Name}");
        return LuaNativeApi.lua_toboolean(call.L, -1) ? LuaNativeApi.ToString(call.L, -3) : null;
    }

    /// <summary>Lets the scripts protect a character that means something in HTML.</summary>
    private static string EscapeHtmlUnit(PegTextSlice capture, object? processParam)
    {
        if (capture.Length != 1)
            return capture.ToString();
        using ScriptCall call = Begin("HtmlEscape");
        if (!call.IsPossible)
            return capture.ToString();
        LuaNativeApi.PushString(call.L, capture.ToString());
        return call.Run(1, 1) ? LuaNativeApi.ToString(call.L, -1) ?? "" : "";
    }

    private static ScriptCall Begin(string function)
        => LuaStateHolder.state == _scripts ? new(_messageTable, _selfTable, function) : default;

    /// <summary>The value on top as the scripts' own "tostring" gives it.</summary>
    private static string TextOf(nint L)
    {
        LuaNativeApi.GetGlobal(L, "tostring");
        LuaNativeApi.lua_pushvalue(L, -2);
        LuaNativeApi.lua_call(L, 1, 1);
        string text = LuaNativeApi.ToString(L, -1) ?? "";
        LuaNativeApi.Pop(L, 1);
        return text;
    }
}
