/*
 * Runs Lua snippets against the client's classes and compares the results as text. Objects get
 * into a script by being pushed on the Lua stack and then named as a global. The world supplies
 * the frames that tweens need, so a test moves time on by calling RunFrame.
 */
using Client.Core;
using Client.Lua;
using Client.Tests.Lua;

namespace Client.Tests.Core;

/// <summary>The core's classes as scripts use them.</summary>
public sealed class ScriptSideTests : IDisposable
{
    private readonly World _world = new();
    private readonly ScriptHost _scripts = new();

    public void Dispose()
    {
        _world.Dispose();
        _scripts.Dispose();
    }

    [Theory]
    [InlineData(@"StringUtil.ConverString('a\\nb')", "a\nb")]
    [InlineData("StringUtil.StringToInt(' 12 ')", "12")]
    [InlineData("StringUtil.RemoveEmoji('a😀b')", "ab")]
    [InlineData("ID_FILTER.ISPLAYERID(0)", "true")]
    [InlineData("ID_FILTER.ISNPCID(nil)", "false")]
    [InlineData("bytes:get_string()", "a\0b")]
    [InlineData("table.concat(bytes:get_bytes(), ',')", "97,0,98")]
    [InlineData("mall:GetItem(1)", "nil")]
    [InlineData("#mall:GetCatalogList()", "0")]
    [InlineData("select(2, pcall(StringUtil.HasEmoji)):match('#1 must not be nil')", "#1 must not be nil")]
    public void FunctionsGiveWhatScriptsExpect(string expression, string expected)
    {
        // The zero byte in the middle shows that the length is kept and the text does not end
        // there.
        LuaHelper.PushObject(_scripts.L, new ByteArray("a\0b"u8.ToArray()));
        LuaNativeApi.SetGlobal(_scripts.L, "bytes");
        // The mall is created but not loaded, hence no item and an empty catalog.
        Assert.Equal(expected, _scripts.Run($"mall = VXMall.Create() return {expression}"));
    }

    [Fact]
    public void ScriptRunsTweensOneAfterTheOther()
    {
        GameObject target = new("target");
        LuaHelper.PushObject(_scripts.L, target.Transform);
        LuaNativeApi.SetGlobal(_scripts.L, "target");
        Assert.Equal("nil", _scripts.Run("""
            local sequence = GlideUtils.GetSequence()
            GlideUtils.Append(sequence, GlideUtils.SetEase(GlideUtils.Move(target, { x = 4, y = 0, z = 0 }, 1), 1))
            GlideUtils.AppendCallback(sequence, function() done = true end)
            GlideUtils.AddEvent(sequence, "OnComplete", function() complete = true end)
            """));
        _world.RunFrame(0.5f);
        // Half of the one second brings x half of the way to 4, so ease 1 is linear.
        Assert.Equal(2f, target.Transform.Position.X);
        // At 1.1 seconds the move is over, so the appended callback and the completion event have
        // both run.
        _world.RunFrame(0.6f);
        Assert.Equal("truetrue", _scripts.Run("return tostring(done) .. tostring(complete)"));
        // Run hands a script error back as text instead of throwing.
        Assert.Contains("the target is nil", _scripts.Run("GlideUtils.Move(nil, { x = 0, y = 0, z = 0 }, 1)"));
    }
}
