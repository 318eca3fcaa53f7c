/*
 * Checks the global functions with which scripts load other scripts and write log lines. The
 * constructor writes small Lua files into a resource folder, sets the root that require searches,
 * defines a helper for modules outside that folder, and finally subscribes to the engine log. Load
 * tests compare the text that ScriptHost.Run returns, while print tests compare the lines gathered
 * in _lines. Dispose has to unsubscribe, as the log event is static and would otherwise keep
 * calling a finished test instance.
 */
using Client.App;
using Client.Lua;
using Client.Tests.App;
using Client.Tests.Core;

namespace Client.Tests.Lua;

/// <summary>The global functions that scripts load others and write lines with.</summary>
public sealed class GlobalFunctionTests : IDisposable
{
    private readonly World _world = new();
    private readonly ResourceFolder _files = new();
    private readonly ScriptHost _host = new();
    private readonly List<string> _lines = [];

    public GlobalFunctionTests()
    {
        _files.Write("lua/ui/login.lua", "function where() return debug.getinfo(1, 'S').source end return 'login'");
        _files.Write("lua/faulty.lua", "return )");
        _files.Write("marked.lua", "\uFEFFreturn 'read'"); // as editors on Windows write it
        _files.Write("count.lua", "return select('#', ...), ...");
        // Only require works below this root: 'ui.login' becomes lua/ui/login.lua. The paths given
        // to dofile and loadfile start at the resource folder itself, which is why count.lua and
        // marked.lua lie outside lua.
        LuaHelper.SetLuaRoot("lua");
        // Reaches Lua's ordinary file search. A package.path without a question mark names one
        // exact file whatever the module is called, so require 'outside' opens the temporary file.
        // The pcall makes the helper return either the module's result or the error text.
        _host.Run("""
            function require_from(text)
                local path = os.tmpname()
                local file = io.open(path, 'wb')
                file:write(text)
                file:close()
                package.path = path
                local _, result = pcall(require, 'outside')
                os.remove(path)
                return result
            end
            """);
        Engine.Log.ReceivedAnyThread += Note;
    }

    public void Dispose()
    {
        Engine.Log.ReceivedAnyThread -= Note;
        _host.Dispose();
        _files.Dispose();
        _world.Dispose();
    }

    /// <summary>
    /// count.lua returns the number of its arguments, then the arguments: dofile with 5 gives 1, 5,
    /// and select(2, ...) picks the 5. The pcall case counts true, 1 and a trailing nil as 3, so
    /// nil results must not be cut off. A module receives its own name as its argument, hence
    /// 'outside7'. A leading byte order mark is skipped in both kinds of loading.
    /// </summary>
    [Theory]
    [InlineData("return require('ui.login')", "login")]
    [InlineData("require('ui.login') return where()", "@ui/login.lua")]
    [InlineData("return select(2, pcall(require, 'ui.none'))", "loader failed to read file with path: lua/ui/none.lua")]
    [InlineData("return select(2, pcall(require, 'faulty'))", "faulty.lua:1: unexpected symbol")]
    [InlineData("return select(2, dofile('count.lua', 5))", "5")]
    [InlineData("return dofile('count.lua')", "0")]
    [InlineData("dofile('none.lua')", "loadfileFromAssetsPath failed to read file with path: none.lua")]
    [InlineData("return loadfile('count.lua')(7, 8)", "2")]
    [InlineData("return select(2, loadfile('none.lua'))", "loadfileFromAssetsPath failed to read file with path: none.lua")]
    [InlineData("return select('#', pcall(function() return 1, nil end))", "3")]
    [InlineData("return require_from('return ... .. 7')", "outside7")]
    [InlineData("return require_from('return )')", "unexpected symbol")]
    [InlineData("return dofile('marked.lua')", "read")]
    [InlineData("return require_from('\\239\\187\\191return 8')", "8")]
    public void ScriptsLoadScripts(string script, string result) => Assert.Contains(result, _host.Run(script));

    /// <remarks>Lua trusts them, so that a damaged one ends the program.</remarks>
    [Theory]
    [InlineData("return select(2, loadstring(string.dump(function() end)))")]
    [InlineData("local done return select(2, load(function() if done then return end done = true return string.dump(function() end) end))")]
    [InlineData("return select(2, loadfile('precompiled.lua'))")]
    [InlineData("return select(2, pcall(require, 'precompiled'))")]
    [InlineData("return require_from(string.dump(function() end))")]
    public void PrecompiledScriptsAreRefused(string script)
    {
        // The file is written in both places because loadfile reads from the resource folder and
        // require from the lua root. It holds only the signature that opens a precompiled chunk,
        // so the refusal must come from these first bytes.
        _files.Write("precompiled.lua", "\eLua");
        _files.Write("lua/precompiled.lua", "\eLua");
        Assert.Contains("precompiled", _host.Run(script));
        Assert.Contains("only script texts", _host.Run(script));
    }

    /// <summary>
    /// load calls the reader until it returns nil, which table.remove does once the list is empty.
    /// The pieces join to 'return 3 + 4'.
    /// </summary>
    [Fact]
    public void LoadTakesATextInPieces()
        => Assert.Equal("7", _host.Run("local pieces = { 'return ', '3 ', '+ 4' } return load(function() return table.remove(pieces, 1) end)()"));

    /// <summary>
    /// Each case must write exactly one line. With printing off, print and warn stay silent while
    /// logWarn and Debug.LogInfo still write; Debug.LogWarning with a table adds nothing. With
    /// source info on, the prefix holds the chunk name, which for a script run from text is the
    /// text itself, and the line number.
    /// </summary>
    [Theory]
    [InlineData(true, false, "print('a', nil, 1)", "LUA:a\tnil\t1")]
    [InlineData(true, false, "print()", "LUA:")]
    [InlineData(true, true, "print('a')", "LUA:[[string \"print('a')\"]##@Line:1]:a")]
    [InlineData(false, false, "print('a') warn('b') logWarn('c', false)", "LUA: c\tfalse")]
    [InlineData(false, false, "Debug.LogInfo(5) Debug.LogWarning({})", "[info] 5")]
    public void SwitchesDecideWhatIsWritten(bool printIsOn, bool withSource, string script, string line)
    {
        SleepingEntry.Add();
        (EntryPoint.Instance.EnableLuaPrint, EntryPoint.Instance.LogLuaSrcInfo) = (printIsOn, withSource);
        _host.Run(script);
        Assert.Equal([line], _lines);
    }

    /// <summary>
    /// The second argument's __tostring prints while the outer call is still collecting its text.
    /// The inner line comes out first and complete, and the outer one must keep the 'a' it had
    /// already gathered, so the two calls must not share one unfinished line.
    /// </summary>
    [Fact]
    public void ValueMayPrintWhileItIsPrinted()
    {
        _host.Run("print('a', setmetatable({}, { __tostring = function() print('inner') return 'b' end }))");
        Assert.Equal(["LUA:inner", "LUA:a\tb"], _lines);
    }

    private void Note(string message, string stackTrace, Engine.LogKind kind) => _lines.Add(message);
}
