using Engine.UI.Immediate;

namespace Client.Diagnostics;

/// <summary>Shows the frame rate, in whatever scene a developer puts it.</summary>
public sealed class FPS : ScriptComponent
{
    private static readonly GuiStyle Style = new() { FontSize = 28 };

    private readonly FrameRateCounter _counter = new();

    /// <summary>What it shows; empty in the first second.</summary>
    internal string Text { get; private set; } = "";

    public override void OnGui()
    {
        if (_counter.Update())
            Text = _counter.PerSecond.ToString("'FPS:'.00");
        ImmediateGui.ContentColor = Color.White;
        ImmediateGui.Label(new(480f, 10f, 200f, 100f), Text, Style);
    }
}
