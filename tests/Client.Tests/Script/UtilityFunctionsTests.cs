/*
 * Checks GameUtil's general helpers from Lua: text encodings, hashes, 64-bit numbers, random
 * numbers, memory reports and the check of skill effects. The assets path is the resource world's
 * folder, so reports that scripts write there can be read back by the tests. Binary results pass
 * through the Lua function hex, which the constructor defines after registering GameUtil.
 */
using Client.Lua;
using Client.Script;
using Client.Tests.App;
using Client.Tests.Lua;
using Client.Tests.Res;

namespace Client.Tests.Script;

public sealed class UtilityFunctionsTests : IDisposable
{
    private readonly ResourceWorld _world = new();
    private readonly ScriptHost _scripts = new();

    public UtilityFunctionsTests()
    {
        SleepingEntry.Add().AssetsPath = _world.Folder;
        GameUtil.Register(_scripts.L);
        // The outer parentheses drop gsub's second result, the number of replacements, which would
        // otherwise follow the text as an extra value.
        _scripts.Run("function hex(text) return (text:gsub('.', function(c) return ('%02X'):format(c:byte()) end)) end");
    }

    public void Dispose()
    {
        _scripts.Dispose();
        _world.Dispose();
    }

    /// <summary>
    /// Unicode here means two bytes a character, low byte first: A is 4100 and 灯 is 6F70.
    /// Int64FromString returns eight raw bytes, ignores spaces around the number and gives zero for
    /// text that is no number. In the select('#') row a call in the middle counts as one value
    /// whatever it returns, so a total of 2 means that EndSamp, the last, returns nothing. Contains
    /// is used because error texts may carry more than the message.
    /// </summary>
    [Theory]
    [InlineData("hex(GameUtil.Utf8ToUnicode('A灯'))", "41006F70")]
    [InlineData("GameUtil.UnicodeToUtf8(GameUtil.Utf8ToUnicode('A灯'))", "A灯")]
    [InlineData("GameUtil.md5('')", "D41D8CD98F00B204E9800998ECF8427E")]
    [InlineData("tostring(GameUtil.md5(nil))", "nil")]
    [InlineData("GameUtil.Base64Encode('灯屿')", "54Gv5bG/")]
    [InlineData("GameUtil.Base64Decode('54Gv 5bG/')", "灯屿")]
    [InlineData("hex(GameUtil.Int64FromString(' -1 '))", "FFFFFFFFFFFFFFFF")]
    [InlineData("hex(GameUtil.Int64FromString('abc'))", "0000000000000000")]
    [InlineData("select(2, pcall(GameUtil.Int64FromString, {}))", "Uint64FromString: #1 param must be string")]
    [InlineData("GameUtil.GetRandomInt(5, 5)", "5")]
    [InlineData("tostring(GameUtil.IsRunningInEditor())", "false")]
    [InlineData("#GameUtil.NewGUID()", "36")]
    [InlineData("select('#', GameUtil.GC(), GameUtil.BeginSamp('x'), GameUtil.EndSamp())", "2")]
    [InlineData("tostring(GameUtil.GetVelaTotalMemory() > 0 and GameUtil.GetUsedHeap() > GameUtil.GetVelaTotalMemory())", "true")]
    public void Values(string expression, string expected) => Assert.Contains(expected, _scripts.Run("return " + expression));

    [Fact]
    public void RandomNumbersStayInTheirBounds()
        => Assert.Equal("1 3 true", _scripts.Run("""
            local least, most = 9, 0
            for _ = 1, 1000 do
                local number = GameUtil.GetRandomInt(1, 3)
                least, most = math.min(least, number), math.max(most, number)
            end
            local seed = GameUtil.GenRandomSeed()
            return least .. " " .. most .. " " .. tostring(seed >= 0 and seed < 2 ^ 31 and seed ~= GameUtil.GenRandomSeed())
            """));

    [Fact]
    public void ReportsCountWhatScriptsHold()
    {
        // The two PrintObjTraceInfo calls enclose the creation of held, so its origin is noted in
        // between and written by the second call. The last number is the drop in the object count
        // when held is unbound, which must be exactly 1.
        Assert.Equal("0 0 0 1", _scripts.Run("""
            GameUtil.PrintObjTraceInfo()
            local before = GameUtil.GetObjMapCount()
            held = GameObject.GameObject("held")
            GameUtil.PrintObjMapTypesInfo()
            GameUtil.PrintObjTraceInfo()
            local x, y, z = GameUtil.RawGetPosition(held)
            local count = GameUtil.GetObjMapCount()
            GameUtil.UnbindUserData(held)
            return x .. " " .. y .. " " .. z .. " " .. count - GameUtil.GetObjMapCount()
            """));
        Assert.Null(_scripts.State.ObjectOrigins); // noting them all the time would slow every object down
        Assert.Contains("Type: GameObject, count: ", ReadReport("typecount_*.txt"));
        Assert.Contains("stack traceback", ReadReport("objtracecount_*.txt"));
        // An unbound object is no longer usable: the function that gave its position before now
        // raises an error.
        Assert.Contains("Lua traceback:", _scripts.Run("return select(2, pcall(GameUtil.RawGetPosition, held))"));
    }

    [Fact]
    public void EffectsOfAllSkillsAreTried()
    {
        _world.Write("a.txt.qvrext", "a.txt", "hello");
        Directory.CreateDirectory(Path.Combine(_world.Folder, "Configs"));
        // Of the four elements two count. The empty path and the element with another name are
        // skipped, while the missing file is still listed and counted.
        File.WriteAllText(
            Path.Combine(_world.Folder, "Configs", "SkillGfxData.xml"),
            """<r><SkillGfx FilePath="a.txt.qvrext"/><SkillGfx FilePath=""/><Other/><SkillGfx FilePath="missing.qvrext"/></r>""");
        _scripts.Run("GameUtil.CheckSkillGfx()");
        string report = Path.Combine(_world.Folder, "checkskillgfx.txt");
        // The effects are tried while frames run, so the report grows until its closing line
        // appears.
        _world.RunUntil(() => File.ReadAllText(report).Contains("finished"));
        Assert.Equal("a.txt.qvrext\nmissing.qvrext\nCheck skill gfx finished, count = 2", File.ReadAllText(report));
    }

    private string ReadReport(string pattern)
        => string.Concat(Directory.GetFiles(_world.Folder, pattern).Order().Select(File.ReadAllText));
}
