namespace Engine.Maths;

/// <summary>The one random source of the game; main thread only.</summary>
public static class GameRandom
{
    private static readonly Random Source = new();

    /// <summary>A whole number from the lower bound up to, but not including, the upper one.</summary>
    public static int Range(int minimum, int end) => end <= minimum ? minimum : Source.Next(minimum, end);

    public static float Range(float minimum, float maximum) => minimum + (maximum - minimum) * Source.NextSingle();

    public static Vector3 InsideUnitSphere()
    {
        while (true)
        {
            Vector3 point = new(Range(-1f, 1f), Range(-1f, 1f), Range(-1f, 1f));
            if (point.LengthSquared() <= 1f)
                return point;
        }
    }
}
