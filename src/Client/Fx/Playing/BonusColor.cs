namespace Client.Fx.Playing;

/// <summary>The colours of the missiles of <see cref="Fx_Bonus"/>.</summary>
public enum BonusColor
{
    White,
    Blue,
    Yellow,
    Green,
    Purple,
}
