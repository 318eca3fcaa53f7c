namespace Packer.Walking;

/// <summary>A corner of a line or a triangle, counted in half cells. Whole numbers make every test of sides and circles exact.</summary>
internal readonly record struct Corner(int X, int Z)
{
    /// <summary>Above 0 when the corners turn from x towards z; twice the area of their triangle.</summary>
    public static long CrossProduct(Corner a, Corner b, Corner c) => (long)(b.X - a.X) * (c.Z - a.Z) - (long)(b.Z - a.Z) * (c.X - a.X);

    /// <summary>Whether a corner lies within the circle around three others, which turn from x towards z.</summary>
    public static bool IsInCircle(Corner a, Corner b, Corner c, Corner inside)
    {
        long ax = a.X - inside.X, az = a.Z - inside.Z, bx = b.X - inside.X, bz = b.Z - inside.Z, cx = c.X - inside.X, cz = c.Z - inside.Z;
        return (ax * ax + az * az) * (bx * cz - cx * bz) - (bx * bx + bz * bz) * (ax * cz - cx * az) + (cx * cx + cz * cz) * (ax * bz - bx * az) > 0;
    }

    public static double DistanceToLine(Corner start, Corner end, Corner point)
        => Math.Abs(CrossProduct(start, end, point)) / Math.Sqrt(Math.Pow(end.X - start.X, 2) + Math.Pow(end.Z - start.Z, 2));
}
