namespace Client.UI.Hud;

/// <summary>A text of <see cref="RisingTexts{T}"/>.</summary>
public abstract class RisingText : FloatingText
{
    /// <summary>Seconds that it stays before it rises.</summary>
    internal float StayTime;

    /// <summary>How far it has risen.</summary>
    internal float Offset;

    internal float MovementStart => StartTime + StayTime;

    internal abstract void SetLook(float alpha, float scale);
}
