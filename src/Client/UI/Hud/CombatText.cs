namespace Client.UI.Hud;

/// <summary>What a floating text of the canvases says, and how it looks and moves.</summary>
internal readonly struct CombatText
{
    public required string Text { get; init; }

    /// <summary>None, or one that isn't there, leaves the label's last font.</summary>
    public required string? FontName { get; init; }

    public required int FontSize { get; init; }

    /// <summary>Seconds.</summary>
    public required float Duration { get; init; }

    /// <summary>Units a second.</summary>
    public Vector2 Velocity { get; init; }

    /// <summary>Whether it rises and falls back.</summary>
    public bool HasGravity { get; init; }

    /// <summary>The picture beside the text; none, or one that isn't there, leaves it out.</summary>
    public required string? SpriteName { get; init; }

    /// <summary>Whether the picture is that of a critical hit.</summary>
    public bool IsCrit { get; init; }

    /// <summary>In the space of the component that shows the text.</summary>
    public Vector3 Position { get; init; }

    /// <summary>How large it gets in between.</summary>
    public float PeakScale { get; init; }

    /// <summary>Seconds until it is largest.</summary>
    public float GrowTime { get; init; }

    /// <summary>Seconds until it has its own size again, from the start.</summary>
    public float ShrinkTime { get; init; }

    /// <summary>Seconds that it fades at the end.</summary>
    public float FadeTime { get; init; }

    /// <summary>None leaves the template's colours, as for <see cref="BottomColor"/>.</summary>
    public Color? TopColor { get; init; }

    public Color? BottomColor { get; init; }

    /// <summary>The most texts at once.</summary>
    public int MaxCount { get; init; }
}
