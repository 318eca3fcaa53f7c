namespace Engine.Rendering.Views;

/// <summary>The view frustum: the space that a projection covers, as six planes.</summary>
internal readonly struct Frustum
{
    private readonly Plane _left, _right, _bottom, _top, _near, _far;

    public Frustum(in Matrix4x4 m)
    {
        Vector4 x = new(m.M11, m.M21, m.M31, m.M41), y = new(m.M12, m.M22, m.M32, m.M42);
        Vector4 z = new(m.M13, m.M23, m.M33, m.M43), w = new(m.M14, m.M24, m.M34, m.M44);
        _left = new(w + x);
        _right = new(w - x);
        _bottom = new(w + y);
        _top = new(w - y);
        _near = new(w + z);
        _far = new(w - z);
    }

    /// <summary>Whether a box may reach in; a few that stand near a corner outside count as inside.</summary>
    public bool Intersects(in Bounds box)
        => Reaches(_left, box) && Reaches(_right, box) && Reaches(_bottom, box) && Reaches(_top, box)
            && Reaches(_near, box) && Reaches(_far, box);

    private static bool Reaches(in Plane plane, in Bounds box)
        => Vector3.Dot(plane.Normal, box.Center) + Vector3.Dot(Vector3.Abs(plane.Normal), box.Extents) + plane.D >= 0f;
}
