using Engine.Scene.Saving;

namespace Engine.UI.Controls;

/// <summary>What a control's graphic is multiplied with in each state.</summary>
[ForScripts]
public record struct StateColors
{
    public StateColors() { }

    [Saved]
    public Color Normal { get; set; } = Color.White;

    [Saved]
    public Color Highlighted { get; set; } = new(0.96f, 0.96f, 0.96f);

    [Saved]
    public Color Pressed { get; set; } = new(0.78f, 0.78f, 0.78f);

    [Saved]
    public Color Disabled { get; set; } = new(0.78f, 0.78f, 0.78f, 0.5f);

    /// <summary>Seconds from one state to the next.</summary>
    [Saved]
    public float FadeDuration { get; set; } = 0.1f;
}
