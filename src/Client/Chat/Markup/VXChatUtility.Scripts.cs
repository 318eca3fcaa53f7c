using Client.Chat.Patterns;
using Client.Lua;
using Client.Net.Buffers;

namespace Client.Chat.Markup;

/// <summary>The functions of the chat panel's script that the conversions ask.</summary>
public static partial class VXChatUtility
{
    private static readonly PerWorld<ScriptTable> Scripts = new(static () => new());

    /// <summary>Names the table with the functions and the table that each of them gets first.</summary>
    public static void SetMsgTable(LuaReference functions, LuaReference self) => Scripts.Value.Set(functions, self);

    /// <summary>Lets the scripts read the item data that came with a message.</summary>
    /// <returns>What they say about it; none when they can't.</returns>
    public static string[]? S2CItem_ParseData(Octets? data)
    {
        using ScriptAnswer answer = Scripts.Value.Ask(nameof(S2CItem_ParseData), ScriptValue.Of(data));
        if (!answer.IsGiven)
            return null;
        return LuaNativeApi.IsTable(answer.L, answer.IndexOf(1))
            ? answer.List(TextOf)
            : throw new LuaException("S2CItem_ParseData: #1 must be table");
    }

    /// <summary>Lets the scripts write out what stands in braces.</summary>
    public static string FormatHtmlText(string key, string value1, string value2)
    {
        using ScriptAnswer answer = Scripts.Value.Ask(nameof(FormatHtmlText), key, value1, value2);
        return IsMissing(answer) ? $"(None:{key},{value1},{value2})" : answer.Text() ?? "";
    }

    /// <summary>Tells the scripts that a player has clicked a link.</summary>
    public static void OnClickHTML(Component link, string text) => Scripts.Value.TryCall(nameof(OnClickHTML), link.GameObject, text);

    /// <summary>Lets the scripts write an item link; none when they don't know such an item.</summary>
    /// <param name="isInput">Whether the text is on its way to the server.</param>
    /// <param name="data">What the server gets beside the text.</param>
    private static string? FormatItemLink(string link, string type, string value1, string value2, bool isInput, out Octets? data)
    {
        using ScriptAnswer answer = Scripts.Value.Ask("ChatItemFormatter", link, type, value1, value2, isInput);
        object? found = answer.Object<object>(2);
        data = found as Octets;
        if (found is not null && data is null)
            throw new LuaException($"ChatItemFormatter: #2 must be {nameof(Octets)}, not {found.GetType().Name}");
        return answer.Flag(3) ? answer.Text() : null;
    }

    /// <summary>Lets the scripts protect a character that means something in HTML.</summary>
    private static string EscapeHtmlUnit(PegTextSlice capture, object? processParam)
    {
        string unit = capture.ToString();
        if (unit.Length != 1)
            return unit;
        using ScriptAnswer answer = Scripts.Value.Ask("HtmlEscape", unit); // each in its turn: what it becomes may depend on the one before
        return IsMissing(answer) ? unit : answer.Text() ?? "";
    }

    /// <summary>Whether the scripts have no such function, and haven't failed either.</summary>
    private static bool IsMissing(ScriptAnswer answer) => !answer.IsGiven && answer.Error is null;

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
