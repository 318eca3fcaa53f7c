using Engine.UI;
using Engine.UI.Controls;
using Engine.UI.Elements;

namespace Client.UI.Texts;

/// <summary>On a slider: a label that moves along with its value and shows it in percent.</summary>
public sealed class SliderMoveText : ScriptComponent
{
    /// <summary>At the end, what is shown instead of the label.</summary>
    private const float Full = 0.99f;

    /// <summary>Percents that a number may be off: 0.6 is a little more than that in binary, and no 61 %.</summary>
    private const float Rounding = 0.001f;

    /// <summary>The label. It and both marks lie in the same parent.</summary>
    public RectTransform? textTm;

    /// <summary>Marks the place for the value 0.</summary>
    public RectTransform? beginTm;

    /// <summary>Marks the place for the value 1.</summary>
    public RectTransform? endTm;

    public float offset_x;

    /// <summary>Stands in for the label when the slider is full.</summary>
    public Text? finishText;

    private Slider? _slider;

    public override void OnStart()
    {
        _slider = GetComponent<Slider>();
        if (textTm.Exists() && beginTm.Exists())
            textTm.Position = beginTm.Position;
        Show("");
        if (!finishText.Exists())
            return;
        finishText.GameObject.SetActive(false);
        finishText.Content = "100";
    }

    public override void OnFrame()
    {
        if (!_slider.Exists() || !textTm.Exists() || !beginTm.Exists() || !endTm.Exists())
            return;
        bool isFull = _slider.Value >= Full;
        finishText.IfExists()?.GameObject.SetActive(isFull);
        textTm.GameObject.SetActive(!isFull);
        if (isFull)
            return;
        float begin = beginTm.AnchoredPosition.X, end = endTm.AnchoredPosition.X;
        textTm.AnchoredPosition = new(offset_x + begin + (end - begin) * _slider.Value, 0f);
        Show(((int)MathF.Ceiling(_slider.Value * 100f - Rounding)).ToString());
    }

    private void Show(string percent) => textTm.IfExists()?.GameObject.GetComponent<Text>()?.Content = percent;
}
