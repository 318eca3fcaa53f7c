namespace Engine.WKit.Widgets;

public static class WKPivotExtensions
{
    /// <summary>The point in shares of the rectangle, from its lower left corner.</summary>
    public static Vector2 ToFraction(this WKPivot pivot) => new((int)pivot % 3 * 0.5f, 1f - (int)pivot / 3 * 0.5f);
}
