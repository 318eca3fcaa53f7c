using Client.Lua;
using Client.UI.Motion;
using Engine.UI.Controls;

namespace Client.Tests.UI.Motion;

public sealed class SliderAnimationTests : IDisposable
{
    private readonly ScriptedPanel _panel = new();

    public void Dispose() => _panel.Dispose();

    [Theory]
    [InlineData(100, 50, 2f, 0.25f, "", 0.5f, "done")]
    [InlineData(0, 5, 1f, 0.5f, "", 1f, "done")]
    [InlineData(0, 0, 1f, 0f, "done", 0f, "done")]
    [InlineData(10, 5, 0f, 0.5f, "done", 0.5f, "done")]
    public void SliderFillsUpAndTells(int most, int total, float duration, float half, string heardHalf, float end, string heard)
    {
        _panel.Show("""{ "name": "bar", "components": [{ "type": "RectTransform" }, { "type": "Slider" }, { "type": "SliderAnimation" }] }""");
        SliderAnimation filling = _panel.Find("bar").GetComponent<SliderAnimation>()!;
        _panel.Scripts.Run("function done() calls[1] = 'done' end");
        LuaNativeApi.GetGlobal(_panel.Scripts.L, "done");
        filling.SetOnFinish(LuaFunctionRef.FromArgument(_panel.Scripts.L, -1));
        filling.SetMaxValue(most);
        filling.SetTotalValue(total);
        filling.SetSpeed(duration);
        _panel.Frames(1, 0f); // a standing clock moves nothing
        _ = _panel.Heard;
        _panel.Frames(25);
        Assert.Equal((half, heardHalf), (MathF.Round(filling.GetComponent<Slider>()!.Value, 3), _panel.Heard));
        _panel.Frames(30);
        Assert.Equal((end, heard), (filling.GetComponent<Slider>()!.Value, _panel.Heard));
    }
}
