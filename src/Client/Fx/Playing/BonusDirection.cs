namespace Client.Fx.Playing;

/// <summary>The ways that the missiles of <see cref="Fx_Bonus"/> take.</summary>
public enum BonusDirection
{
    Dir0,
    Dir1,
    Dir2,
    Dir3,
    Dir4,
}
