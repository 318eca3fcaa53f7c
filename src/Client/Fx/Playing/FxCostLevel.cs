namespace Client.Fx.Playing;

/// <summary>How expensive an effect is. The dearer, the fewer of them are to play at once.</summary>
public enum FxCostLevel
{
    Low = 1,
    Middle = 2,
    High = 3,
}
