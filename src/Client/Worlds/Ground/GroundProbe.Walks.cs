namespace Client.Worlds.Ground;

/// <summary>Tests whether one can walk over the cells of the map.</summary>
public static partial class GroundProbe
{
    /// <summary>Tests a straight path; its end isn't tested.</summary>
    /// <param name="lastFree">Gets the last place that was free, at height 0; keeps its value when there was none.</param>
    public static bool CheckLinePointAvailable(ref Vector3 lastFree, Vector3 from, Vector3 to)
    {
        (from, to) = (from.Flat(), to.Flat());
        float steps = 2f * Vector3.Distance(from, to); // of half a metre
        Vector3 before = from;
        for (int i = 1; i < (int)steps; i++)
        {
            Vector3 position = Vector3.Lerp(from, to, i / steps);
            if (!CanStep(before, position))
                return false;
            lastFree = before = position;
        }
        return true;
    }

    /// <summary>Tests a path around a centre; its end isn't tested.</summary>
    public static bool CheckArcPointAvailable(Vector3 from, Vector3 to, Vector3 centre)
    {
        Vector3 start = (from - centre).Flat(), end = (to - centre).Flat(), before = from;
        float steps = start.Length() * VectorMath.Angle(start, end) * Scalar.DegreesToRadians; // of a metre
        for (int i = 1; i < (int)steps; i++)
        {
            Vector3 position = centre + VectorMath.Slerp(start, end, i / steps);
            if (!CanStep(before, position))
                return false;
            before = position;
        }
        return true;
    }

    /// <summary>Whether the cells between two places are free: on the way into a new row or column also those on both sides.</summary>
    private static bool CanStep(Vector3 from, Vector3 to)
    {
        bool isNewColumn = (int)from.X != (int)to.X, isNewRow = (int)from.Z != (int)to.Z;
        return (isNewColumn, isNewRow) switch
        {
            (false, false) => IsFree(to.X, to.Z),
            (false, true) => IsFree(to.X, to.Z) && IsFree(to.X + 1f, to.Z) && IsFree(to.X - 1f, to.Z)
                && IsFree(from.X, from.Z) && IsFree(from.X + 1f, from.Z) && IsFree(from.X - 1f, from.Z),
            (true, false) => IsFree(to.X, to.Z) && IsFree(to.X, to.Z + 1f) && IsFree(to.X, to.Z - 1f)
                && IsFree(from.X, from.Z) && IsFree(from.X, from.Z + 1f) && IsFree(from.X, from.Z - 1f),
            (true, true) => IsFree(to.X, to.Z) && IsFree(to.X, from.Z) && IsFree(from.X, to.Z) && IsFree(from.X, from.Z),
        };

        static bool IsFree(float x, float z) => NativeBitImage.GetPixel(x, z);
    }
}
