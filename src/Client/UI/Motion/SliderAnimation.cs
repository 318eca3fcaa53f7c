using Client.Lua;
using Engine.UI.Controls;

namespace Client.UI.Motion;

/// <summary>Fills the slider of its object smoothly up to a share of a whole.</summary>
[ForScripts]
public sealed class SliderAnimation : ScriptComponent
{
    private int _maxValue, _totalValue;
    private float _pace; // a second; the whole slider is 1
    private Slider? _slider;
    private LuaFunctionRef? _finished;

    public override void OnCreate() => _slider = GetComponent<Slider>();

    public void SetMaxValue(int value) => _maxValue = value;

    public void SetTotalValue(int value) => _totalValue = value;

    /// <param name="duration">Seconds that the whole slider takes.</param>
    public void SetSpeed(float duration) => _pace = duration > 0f ? 1f / duration : float.MaxValue;

    /// <summary>The function is called in each frame in which the slider stands where it should.</summary>
    public void SetOnFinish(LuaFunctionRef? function) => this.Hold(ref _finished, function);

    public override void OnFrame()
    {
        if (!_slider.Exists())
            return;
        float target = _totalValue <= 0 ? 0f : _maxValue <= 0 ? 1f : MathF.Min(1f, (float)_totalValue / _maxValue);
        _slider.Value = MathF.Min(target, _slider.Value + Clock.FrameTime * _pace);
        if (_slider.Value >= target)
            _finished?.Call();
    }
}
