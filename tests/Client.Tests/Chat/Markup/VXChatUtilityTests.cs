/*
 * Tests how VXChatUtility turns chat text into rich text, plain text and item links, called both
 * from C# and from Lua. Where scripts take part, SetFunctions first hands over a table of Lua
 * functions, which the conversion asks for escaped characters, formatted places and the text of
 * links. The results are compared as strings, and ScriptHost.Errors shows what went wrong inside a
 * script. Tests that set no table cover the work done without scripts.
 */
using Client.Chat.Markup;
using Client.Tests.Lua;

namespace Client.Tests.Chat.Markup;

public sealed class VXChatUtilityTests : IDisposable
{
    private readonly World _world = new();
    private readonly ScriptHost _host = new();

    public void Dispose()
    {
        _host.Dispose();
        _world.Dispose();
    }

    /// <summary>
    /// A color is six hex digits in brackets, in either case. A backslash before the bracket
    /// protects it, and one that is never closed goes as well.
    /// </summary>
    [Theory]
    [InlineData("[ff0000]red[-]", "red")]
    [InlineData(@"\[ff0000]red", @"\[ff0000]red")]
    [InlineData("[ff00zz]x", "[ff00zz]x")]
    [InlineData("[FF0000]", "")]
    public void TypedColorsGo(string text, string expected) => Assert.Equal(expected, VXChatUtility.PreProcessChatInput(text));

    /// <summary>
    /// A color left open is closed at the end. One closing mark too many leaves all colors of the
    /// text as typed, even those that would match. A place in braces needs a key that doesn't begin
    /// with a digit.
    /// </summary>
    [Theory]
    [InlineData("[ff0000]Hi[-]", "<font color=#ff0000>Hi</font>")]
    [InlineData("[ff0000]Hi", "<font color=#ff0000>Hi</font>")]
    [InlineData("[ff0000]a[00ff00]b[-]c[-]", "<font color=#ff0000>a<font color=#00ff00>b</font>c</font>")]
    [InlineData("[ff0000]a[-][-]", "[ff0000]a[-][-]")]
    [InlineData("[ff0000]a[00ff00]b[-][-]c[-]", "[ff0000]a[00ff00]b[-][-]c[-]")]
    [InlineData("a<b", "a&lt;b")]
    [InlineData("[ff0000]a<b[-]", "<font color=#ff0000>a<b</font>")]
    [InlineData(@"\[\<", "[&lt;")]
    [InlineData("{item:12:Sword}", "(item|12|Sword)")]
    [InlineData(@"{item:12:a\}b}", @"(item|12|a\}b)")]
    [InlineData("{1a:2:3}", "{1a:2:3}")]
    [InlineData("[00ff00]{a:b:c}[-]", "<font color=#00ff00>(a|b|c)</font>")]
    [InlineData("你😀好", "你😀好")]
    public void RichTextHasColorsPlacesAndProtectedCharacters(string text, string expected)
    {
        SetFunctions("""
            HtmlEscape = function(self, unit) return unit == "<" and "&lt;" or unit end,
            FormatHtmlText = function(self, key, a, b) return "(" .. key .. "|" .. a .. "|" .. b .. ")" end
            """);
        Assert.Equal(expected, VXChatUtility.GenerateRichText(text));
    }

    /// <summary>
    /// Item links vanish and a place leaves only its third part. Colors stay if they match up; with
    /// a closing mark too many they are dropped, unlike in rich text, which keeps them as typed.
    /// </summary>
    [Theory]
    [InlineData("[ff0000]red[-]", "[ff0000]red[-]")]
    [InlineData("[item:12]x", "x")]
    [InlineData("{item:12:Sword}", "Sword")]
    [InlineData(@"{item:12:a\}b}", @"a\b}")]
    [InlineData(@"\[item:1]", @"\[item:1]")]
    [InlineData("[ff0000]a[-][-]", "a")]
    [InlineData("[ff0000]a[item:12]b{k:v:w}[-]", "[ff0000]abw[-]")]
    public void PlainTextKeepsOnlyColors(string text, string expected) => Assert.Equal(expected, VXChatUtility.GeneratePlainText(text));

    /// <summary>
    /// Not all brackets are links: a name of six letters or a fifth part leaves the text alone, and
    /// of nested brackets only the inner pair counts. Missing parts reach the script as empty
    /// strings.
    /// </summary>
    [Theory]
    [InlineData("[item]", "<item,,>")]
    [InlineData("[item:123]", "<item,123,>")]
    [InlineData("[ item , 5 ]", "<item,5,>")]
    [InlineData("[ab12]", "<ab,12,>")]
    [InlineData("[item12345]", "[item12345]")]
    [InlineData("[abcdef:1]", "[abcdef:1]")]
    [InlineData("[items:1]", "<items,1,>")]
    [InlineData("[item 1 2 3]", "<item,1,2>")]
    [InlineData("[item:1:2:3:4]", "[item:1:2:3:4]")]
    [InlineData("[a:[b]]", "[a:<b,,>]")]
    [InlineData(@"\[item]", @"\[item]")]
    [InlineData("[no:1]", "[no:1]")]
    [InlineData("", "")]
    public void ScriptsWriteTheItemLinks(string text, string expected)
    {
        // The third result says whether the link is accepted; for "no" it is false and the link
        // stays as typed. A failed assert would show in Errors, checked at the end.
        SetFunctions("""
            ChatItemFormatter = function(self, link, type, a, b, isInput)
                assert(self.isSelf and link:sub(1, 1) == "[")
                return "<" .. type .. "," .. a .. "," .. b .. ">", isInput and Octets.fromString(a) or nil, type ~= "no"
            end,
            S2CItem_ParseData = function(self, data) return { data and data:getBytes() } end
            """);
        Assert.Equal(expected, VXChatUtility.ClearItem(text));
        // Without data the parser returns an empty table, so the links must read the same as in
        // ClearItem.
        Assert.Equal(expected, VXChatUtility.ServerToText(text, null));
        Assert.Empty(_host.Errors);
    }

    [Theory]
    [InlineData("'item'", "[Item:1][gem:1]")]
    [InlineData("nil", "[item:1][Item:1][gem:1][item]")]
    public void LinksOfOneTypeGoWithoutTheScripts(string type, string expected)
    {
        // Answers "asked" for any link. As no expected text contains it, the links have to be
        // removed without calling this function.
        SetFunctions("ChatItemFormatter = function() return 'asked', nil, true end");
        // The type is compared with its case, so "[Item:1]" stays, while "[item]" goes even
        // without a number. With nil as the type nothing is removed.
        Assert.Equal(expected, _host.Run($"return VXChatUtility.ClearItemByType('[item:1][Item:1][gem:1][item]', {type})"));
    }

    [Fact]
    public void ItemDataTravelsBesideTheText()
    {
        // On input a link becomes its type, and only items add data. On the way back a link's
        // number picks an entry from what S2CItem_ParseData returned, so the data has to be parsed
        // before the links are formatted.
        SetFunctions("""
            ChatItemFormatter = function(self, link, type, value, _, isInput)
                if isInput then return type, type == "item" and Octets.fromString("data" .. value) or nil, true end
                return known[tonumber(value)], nil, true
            end,
            S2CItem_ParseData = function(self, data) known = { "first", data:getBytes() } return known end
            """);
        // The data of both items is joined in the order of the links; the gem between them adds
        // nothing.
        Assert.Equal("item gem item data1data2", _host.Run("""
            local text, data = VXChatUtility.InputToClient("[item:1] [gem:3] [item:2]")
            return text .. " " .. data:getBytes()
            """));
        Assert.Equal("plain nil", _host.Run("""
            local text, data = VXChatUtility.InputToClient("plain")
            return text .. " " .. tostring(data)
            """));
        // The bytes "x" become the second entry, which is the one that the link with number 2 asks
        // for.
        Assert.Equal("x", _host.Run("return VXChatUtility.ServerToText('[item:2]', Octets.fromString('x'))"));
        // From Lua the data may not be nil: the call raises an error with a traceback, whereas the
        // C# method takes null.
        Assert.Contains("Lua traceback:", _host.Run("return select(2, pcall(VXChatUtility.ServerToText, 'a', nil))"));
    }

    [Fact]
    public void FaultyScriptsCostOnlyTheirPart()
    {
        // No table has been set yet, so the place gets a fallback text and "<" stays unescaped.
        Assert.Equal("(None:item,12,Sword)<", VXChatUtility.GenerateRichText("{item:12:Sword}<"));
        SetFunctions("""
            ChatItemFormatter = function() error("broken") end, FormatHtmlText = function() error("broken") end,
            HtmlEscape = function() end, S2CItem_ParseData = function() return 5 end
            """);
        // Compared again after the failed calls: an error in a script must not leave values on the
        // Lua stack.
        int top = Client.Lua.LuaNativeApi.lua_gettop(_host.L);
        Assert.Equal("[item:1]", VXChatUtility.ClearItem("[item:1]"));
        // The place is lost because its function raises an error, and "ab" because HtmlEscape
        // returns nothing for it.
        Assert.Equal("", VXChatUtility.GenerateRichText("{item:12:Sword}ab"));
        Assert.Equal(top, Client.Lua.LuaNativeApi.lua_gettop(_host.L));
        // One error comes from the link and one from the place. Returning nothing, as HtmlEscape
        // does, isn't reported as "broken".
        Assert.Equal(2, _host.Errors.Count(error => error.Contains("broken")));
        Assert.Contains("S2CItem_ParseData: #1 must be table", _host.Run("return select(2, pcall(VXChatUtility.ServerToText, 'a', Octets.Octets()))"));
    }

    [Fact]
    public void OnlyTablesAreTakenAndTheOldOnesGo()
    {
        SetFunctions("""HtmlEscape = function() return "1" end""");
        Assert.Contains("SetMsgTable #3 must be a table", _host.Run("return select(2, pcall(VXChatUtility.SetMsgTable, {}, 5))"));
        // The refused call must leave the functions set before in use.
        Assert.Equal("1", VXChatUtility.GenerateRichText("a"));
        // The table has weak keys, so it doesn't keep the old table alive. After a full collection
        // the entry is gone only if VXChatUtility has let go of it too.
        Assert.Equal("true", _host.Run("""
            local seen = setmetatable({}, { __mode = "k" })
            local old = {}
            seen[old] = true
            VXChatUtility.SetMsgTable(old, {})
            old = nil
            VXChatUtility.SetMsgTable({}, {})
            collectgarbage()
            return next(seen) == nil
            """));
        Assert.Equal("a", VXChatUtility.GenerateRichText("a"));
    }

    /// <summary>Texts for which a simple matcher would try everything again from each place: this would take hours.</summary>
    [Theory]
    [InlineData("[ffffff]", "[-][-]")]
    [InlineData("[ffffff]", "")]
    [InlineData("[ffffff]{a:", "[-][-]")]
    [InlineData("{a::\\", "}")]
    [InlineData("[", "")]
    public void TheWorstTextsAreConvertedToo(string repeated, string end)
    {
        // A thousand repeats are enough to make the time explode if each opening bracket starts a
        // new search through the rest.
        string text = string.Concat(Enumerable.Repeat(repeated, 1_000)) + end;
        string rich = VXChatUtility.GenerateRichText(text);
        // Splitting gives one piece more than there are matches, so equal lengths mean as many
        // closing tags as opening ones.
        Assert.Equal(rich.Split("<font").Length, rich.Split("</font>").Length);
        Assert.True(VXChatUtility.GeneratePlainText(text).Length <= text.Length);
        // None of these holds a valid item link, "[ffffff]" being six letters long, so the text
        // has to come back unchanged.
        Assert.Equal(text, VXChatUtility.ClearItem(text));
    }

    /// <summary>
    /// The wide range checks only that a limit exists, not its exact value.
    /// </summary>
    [Fact]
    public void AnEndlessTextIsCut() => Assert.InRange(VXChatUtility.GenerateRichText(new('x', 1_000_000)).Length, 10_000, 20_000);

    /// <summary>
    /// The doubled braces come out as single ones, so the functions become fields of the first
    /// table. The second table is what they get as self, and isSelf lets them check that. A new
    /// call replaces the whole set, so functions left out are gone.
    /// </summary>
    private void SetFunctions(string functions) => _host.Run($"VXChatUtility.SetMsgTable({{ {functions} }}, {{ isSelf = true }})");
}
