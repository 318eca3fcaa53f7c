/*
 * Checks the listeners that a script attaches to a UI event through a panel: their order, changes
 * made while the event is being raised, release, argument passing and error texts. The constructor
 * puts the panel and the event into Lua globals and defines on and off as shorthands; the tests
 * then raise events from C# and read the global log that the functions write to. In these tests
 * the panel owns the registration, so removing its listeners or destroying it silences them.
 */
using Client.Lua;
using Engine.UI.Events;

namespace Client.Tests.Lua;

public sealed class EngineEventTests : IDisposable
{
    private readonly World _world = new();
    private readonly ScriptHost _host = new();
    private readonly UIEvent _click = new();

    public EngineEventTests()
    {
        Set("panel", new GameObject("panel"));
        Set("click", _click);
        _host.Run("""
            log = ''
            function a() log = log .. 'a' end
            function b() log = log .. 'b' end
            function on(f) panel:AddEngineEventListener(click, f) end
            function off(f) return panel:RemoveEngineEventListener(click, f) end
            """);
    }

    public void Dispose()
    {
        _host.Dispose();
        _world.Dispose();
    }

    /// <summary>
    /// The expected text is the log of the first click, a space, then that of the second. A
    /// function added during a click waits for the next one: 'x', then 'xa'. A removed one takes
    /// effect at once without making others be skipped: 'abb', then 'bb'. In the nested case the
    /// inner click logs 'ab' before the outer one goes on with its own 'ab'. An error in one
    /// function does not stop the next.
    /// </summary>
    [Theory]
    [InlineData("on(a) on(b)", "ab ab")]
    [InlineData("on(a) on(a) on(b) off(a)", "ab ab")]
    [InlineData("on(a) off(b)", "a a")]
    [InlineData("on(function() log = log .. 'x'; on(a) end)", "x xa")]
    [InlineData("function once() log = log .. 'x'; off(once) end on(once) on(b)", "xb b")]
    [InlineData("on(a) on(function() off(a) end) on(b) on(b)", "abb bb")]
    [InlineData("on(function() panel:RemoveEngineEventListeners() end) on(a)", " ")]
    [InlineData("on(function() if not deep then deep = true; click:Invoke(); deep = nil end end) on(a) on(b)", "abab abab")]
    [InlineData("on(function() error('oops') end) on(a)", "a a")]
    [InlineData("on(a) panel:SetActive(false) panel:Destroy()", "a ")]
    public void FunctionsRunInOrder(string script, string log)
    {
        Assert.Equal("nil", _host.Run(script));
        _click.Invoke();
        // Lets Destroy take effect: in the last case the panel still hears the first click, though
        // inactive and already told to go, but not the second.
        _world.RunFrame(0.1f);
        _host.Run("log = log .. ' '");
        _click.Invoke();
        Assert.Equal(log, _host.Run("return log"));
        // Every path, the failing function included, must leave the Lua stack empty.
        Assert.Equal(0, LuaNativeApi.lua_gettop(_host.L));
    }

    /// <summary>
    /// The weak keys of kept do not hold the listeners, so whatever remains is held by the panel.
    /// Asking for fewer than 10 lets the panel keep some for a while, such as the latest, as long
    /// as it does not hoard them all.
    /// </summary>
    [Fact]
    public void PanelLetsGoOfFunctionsOfControlsThatAreGone() => Assert.Equal("true", _host.Run("""
        local kept, count = setmetatable({}, { __mode = 'k' }), 0
        for i = 1, 10 do
            local button, listener = GameObject.GameObject('button'), function() end
            kept[listener] = true
            panel:AddEngineEventListener(button:AddComponent('Button').OnClick, listener)
            button:DestroyNow()
        end
        collectgarbage()
        for _ in pairs(kept) do count = count + 1 end
        return count < 10
        """));

    [Fact]
    public void ValuesArriveAsPlainArguments()
    {
        UIEvent<Color> tint = new();
        UIEvent<Vector2> move = new();
        UIEvent<string> text = new();
        UIEvent<PointerEventData> press = new();
        Set("tint", tint);
        Set("move", move);
        Set("text", text);
        Set("press", press);
        // table.concat accepts only strings and numbers, so note fails if a colour or vector
        // arrives as an object. The colour must come as four numbers, alpha 1 last. Pointer data
        // does arrive as an object, whose ClickCount is read.
        _host.Run("""
            function note(...) log = table.concat({ ... }, ' ') end
            panel:AddEngineEventListener(tint, note)
            panel:AddEngineEventListener(move, note)
            panel:AddEngineEventListener(text, note)
            panel:AddEngineEventListener(press, function(data) log = data.ClickCount end)
            """);
        tint.Invoke(new Color(1f, 0.5f, 0f));
        Assert.Equal("1 0.5 0 1", _host.Run("return log"));
        move.Invoke(new Vector2(3f, 4f));
        Assert.Equal("3 4", _host.Run("return log"));
        text.Invoke("你好");
        Assert.Equal("你好", _host.Run("return log"));
        press.Invoke(new PointerEventData(null) { ClickCount = 2 });
        Assert.Equal("2", _host.Run("return log"));
    }

    /// <summary>
    /// Arguments are counted with self as #1, so the event is #2 and the function #3.
    /// </summary>
    [Theory]
    [InlineData("panel:AddEngineEventListener(5, a)", "bad param #2 to AddEngineEventListener (Engine.UI.Events.UIEventBase expected, got invalid userdata)")]
    [InlineData("panel:AddEngineEventListener(panel, a)", "bad param #2 to AddEngineEventListener (Engine.UI.Events.UIEventBase expected, got invalid userdata)")]
    [InlineData("panel:RemoveEngineEventListener(click)", "bad param #3 to RemoveEngineEventListener (function expected, got no value)")]
    [InlineData("mtGameObject.RemoveEngineEventListeners(nil)", "bad param #1 to RemoveEngineEventListeners (Engine.Scene.GameObject expected, got invalid userdata)")]
    [InlineData("panel:AddEngineEventListener(odd, a)", "LuaEngineEventHandler got unknown engineEvent type: ")]
    public void WrongArgumentsAreNamed(string script, string message)
    {
        Set("odd", new UIEvent<DateTime>());
        Assert.Contains(message, _host.Run(script));
    }

    private void Set(string name, object target)
    {
        LuaHelper.PushObject(_host.L, target);
        LuaNativeApi.SetGlobal(_host.L, name);
    }
}
