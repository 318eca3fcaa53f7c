using Client.Core;
using Client.UI;
using Client.UI.Events;
using Engine.Collisions;
using Engine.WKit.Controls;
using Engine.WKit.Tweens;

namespace Client.Tests.UI;

public sealed class GUIMsgHandlerTests : IDisposable
{
    private readonly ScriptedPanel _panel = new();
    private readonly GameObject _control = new("control") { Layer = GameLayers.UIForever };

    public GUIMsgHandlerTests()
    {
        _control.Transform.SetParent(GUIRoot.GetUIRootObj().Transform, keepWorldPlacement: false);
        _control.AddComponent<BoxCollider>().Size = new(100f, 100f, 1f);
        _panel.Name(_control);
        _panel.Scripts.Run("""
            function listen(functions)
                local handler = control:AddComponent('GUIMsgHandler')
                handler:SetMsgTable(functions or messages, me)
                handler:Touch(control)
                handler:Touch(control)
                return handler
            end
            """);
    }

    public void Dispose() => _panel.Dispose();

    [Fact]
    public void ScriptHearsPointerAndValues()
    {
        WKToggle toggle = _control.AddComponent<WKToggle>();
        WKSlider slider = new GameObject("slider").AddComponent<WKSlider>();
        slider.Transform.SetParent(_control.Transform, keepWorldPlacement: false);
        _control.AddComponent<WKTweenAlpha>().identity = "glow";
        _panel.Scripts.Run("listen()");
        _panel.Frames();
        _panel.Press(0f, 0f);
        _panel.Release();
        Assert.Equal("onPress control true, onPress control false, onClick control, onToggle control true", _panel.Heard);
        slider.Value = 0.25f;
        toggle.Value = false;
        Assert.Equal("onScroll slider 0.25, onToggle control false", _panel.Heard);
        _panel.Frames(60);
        Assert.Equal("onTweenerFinish control glow", _panel.Heard);
    }

    [Fact]
    public void BackKeyClicksItsTargetOnce()
    {
        _control.AddComponent<WKToggle>();
        _panel.Scripts.Run("listen() back = control:AddComponent('VXReturnComponent') back.TargetObj = control back:InvokeClick()");
        Assert.Equal("onClick control, onToggle control true", _panel.Heard);
    }

    [Fact]
    public void ControlBelongsToThePanelThatTouchedItLast()
    {
        _panel.Scripts.Run("""
            first = listen { onClick = function() note('first') end, tick = function() note('tick') end }
            second = listen { onClickObj = function(self, it) note(it == control) end, onClick = note }
            """);
        _panel.Frames();
        _panel.Click(0f, 0f);
        Assert.Equal("true, tick, tick, tick, tick", string.Join(", ", _panel.Heard!.Split(", ").Order().Reverse()));
        Assert.Equal("nil", _panel.Scripts.Run("first:UnTouch(nil) first:UnTouch(control)"));
        _panel.Click(0f, 0f);
        Assert.DoesNotContain("true", _panel.Heard);
        _panel.Scripts.Run("second:Touch(control)");
        foreach (GUIMsgHandler handler in _control.GetComponents<GUIMsgHandler>())
            handler.Destroy();
        _panel.Frames();
        _ = _panel.Heard;
        _panel.Click(0f, 0f);
        Assert.Equal("", _panel.Heard);
    }
}
