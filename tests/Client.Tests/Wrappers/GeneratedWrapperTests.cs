using Client.Lua;
using Client.Tests.Lua;
using Engine.Samples;

namespace Client.Tests.Wrappers;

public sealed class GeneratedWrapperTests : IDisposable
{
    private readonly ScriptHost _host = new(new BoundClasses());

    public GeneratedWrapperTests()
    {
        Offer("gauge", new Gauge());
        Offer("fine", new FineGauge());
        Offer("lamp", new Lamp());
        Offer("torch", new Torch());
    }

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData("gauge:Show(2)", "int 2")]
    [InlineData("gauge:Show(2.5)", "float 2.5")]
    [InlineData("gauge:Show('2')", "text 2")]
    [InlineData("gauge:Show({ x = 1, y = 2 })", "Vector2 1")]
    [InlineData("gauge:Show({ x = 1, y = 2, z = 3 })", "Vector3 1")]
    [InlineData("gauge:Show({ x = 1, y = 2, width = 3, height = 4 })", "Rect 1")]
    [InlineData("gauge:Show({ 'a', 'b' })", "texts 2")]
    [InlineData("gauge:Show({ { x = 1, y = 2, z = 3 } })", "points 1")]
    [InlineData("gauge:Show(Color.Color(0.5, 0, 0))", "Color 0.5")]
    [InlineData("gauge:Show(fine)", "Gauge")]
    [InlineData("gauge:Show(2, 3)", "int 2 3")]
    [InlineData("gauge:Show(2.5, 'cm')", "float 2.5 cm")]
    [InlineData("fine:Show(true)", "bool True")]
    [InlineData("fine:Show(fine)", "FineGauge")]
    [InlineData("fine:Show(gauge)", "Gauge")]
    [InlineData("fine:Show(2)", "int 2")]
    public void EngineMethodIsChosenByTheExactArguments(string call, string result) => Assert.Equal(result, _host.Run("return " + call));

    [Theory]
    [InlineData("lamp:Move(1, 2)", "cell 1 2")]
    [InlineData("lamp:Move_2({ x = 3 })", "point 3")]
    [InlineData("torch:Move(1, 2)", "cell 1 2")]
    [InlineData("torch:Move_3('door')", "place door")]
    public void FurtherMethodsOfTheClientHaveNumbers(string call, string result) => Assert.Equal(result, _host.Run("return " + call));

    [Theory]
    [InlineData("lamp:Sum(1, 2, 3)", "6")]
    [InlineData("lamp:Sum({ 1, 2 })", "3")]
    [InlineData("lamp:Sum()", "0")]
    [InlineData("lamp:Longest({ x = 3, y = 4 })", "5")]
    [InlineData("lamp:Longest({ x = 3, y = 4 }, { x = 7 })", "7")]
    [InlineData("lamp:Table({ { 1, 2 }, { 3 } })[1][2]", "<2>")]
    [InlineData("select('#', lamp:Double(4)) .. tostring(lamp:Double(4)) .. select(2, lamp:Double(4))", "2false8")]
    [InlineData("Lamp.Find('x') == Lamp.Shared", "true")]
    public void ArgumentsOfAllKindsArrive(string call, string result) => Assert.Equal(result, _host.Run("return " + call));

    [Fact]
    public void ScriptChoosesTheClassOfAResult()
    {
        _host.Define("UnbindUserData", LuaHelper.UnbindUserdata);
        Assert.Equal("LampTorch", _host.Run("""
            local first = getmetatable(Lamp.Find('x', 'Lamp')).name
            UnbindUserData(Lamp.Shared)
            return first .. getmetatable(Lamp.Find('x')).name
            """));
    }

    [Theory, InlineData(5), InlineData(3), InlineData(-1)]
    public void EnumerationOfAGameTakesNumbersWithoutANameToo(int value)
        => Assert.Equal($"{value}", _host.Run($"lamp.State = {value}; return lamp.State"));

    [Theory]
    [InlineData("lamp.Namer = function(n) return 'no. ' .. n end return lamp:Change(2)", "no. 2")]
    [InlineData("lamp.Namer = function(n) error('?') end return lamp:Change(2)", "nameless")]
    [InlineData("lamp.Namer = function(n) end lamp.Namer = nil return lamp:Change(2)", "nameless")]
    public void FunctionOfAScriptReturnsAValue(string script, string result) => Assert.Equal(result, _host.Run(script));

    [Fact]
    public void FunctionThatListensIsTakenBack()
        => Assert.Equal("1 1 2 ", _host.Run("""
            local heard = ''
            local function listen(n) heard = heard .. n .. ' ' end
            lamp:add_Changed(listen)
            lamp:add_Changed(listen)
            lamp:Change(1)
            lamp:remove_Changed(listen)
            lamp:Change(2)
            lamp:remove_Changed(listen)
            lamp:Change(3)
            return heard
            """));

    [Fact]
    public void MarkedMemberStaysOutOfScripts() => Assert.Contains("has no member 'Hidden'", _host.Run("return lamp:Hidden()"));

    private void Offer(string name, object target)
    {
        LuaHelper.PushObject(_host.L, target);
        LuaNativeApi.SetGlobal(_host.L, name);
    }
}
