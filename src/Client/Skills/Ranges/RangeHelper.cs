namespace Client.Skills.Ranges;

/// <summary>Tells whether points and circles lie in the area of a skill: a circle, a sector or a rectangle before an actor.</summary>
/// <remarks>
/// Everything lies on the ground, so heights don't count; what lies on a border is inside. An area has its own directions,
/// those of the actor's facing turned by some degrees: its offset goes sideways with x and ahead with z. Where transforms
/// are given, the outlines are drawn with them.
/// </remarks>
[ForScripts]
public static partial class RangeHelper
{
    public static bool PointInCircle(
        Vector3 position, Vector3 facing, Vector3 offset, float offsetAngle, float radius, Vector3 point, Transform? outline = null)
    {
        Vector3 centre = Place(position, facing, offset, offsetAngle, out _);
        if (outline.Exists())
            DrawCircle(outline, centre, radius);
        return SquaredDistance(centre, point) <= radius * radius;
    }

    public static bool CircleInCircle(
        Vector3 position, Vector3 facing, Vector3 offset, float offsetAngle, float radius, Vector3 point, float pointRadius,
        Transform? outline = null, Transform? pointOutline = null)
    {
        Vector3 centre = Place(position, facing, offset, offsetAngle, out _);
        if (outline.Exists() && pointOutline.Exists())
        {
            DrawCircle(pointOutline, point, pointRadius);
            DrawCircle(outline, centre, radius);
        }
        return SquaredDistance(centre, point) <= (radius + pointRadius) * (radius + pointRadius);
    }

    /// <param name="position">Where the actor stands.</param>
    /// <param name="facing">Where it looks.</param>
    /// <param name="offset">From the actor to the sector's apex.</param>
    /// <param name="offsetAngle">Degrees from the facing to the middle of the sector.</param>
    /// <param name="fanAngle">Degrees from side to side.</param>
    /// <param name="outline">Draws the sector.</param>
    public static bool PointInFan(
        Vector3 position, Vector3 facing, Vector3 offset, float offsetAngle, float radius, float fanAngle, Vector3 point, Transform? outline = null)
    {
        Vector3 centre = Place(position, facing, offset, offsetAngle, out float angle);
        if (outline.Exists())
            DrawSector(outline, centre, fanAngle, radius, GetDirFromAngle(angle));
        return SquaredDistance(centre, point) <= radius * radius && IsBetweenSides(point - centre, angle, fanAngle);
    }

    public static bool CircleInFan(
        Vector3 position, Vector3 facing, Vector3 offset, float offsetAngle, float radius, float pointRadius, float fanAngle, Vector3 point,
        Transform? outline = null, Transform? pointOutline = null)
    {
        Vector3 centre = Place(position, facing, offset, offsetAngle, out float angle), direction = GetDirFromAngle(angle);
        if (outline.Exists() && pointOutline.Exists())
        {
            DrawCircle(pointOutline, point, pointRadius);
            DrawSector(outline, centre, fanAngle, radius, direction);
        }
        float distance = SquaredDistance(centre, point);
        if (distance > (radius + pointRadius) * (radius + pointRadius))
            return false;
        return distance <= pointRadius * pointRadius || IsBetweenSides(point - centre, angle, fanAngle)
            || IsSectorDiskIntersect(Flat(centre), Flat(direction), ConvertAngle(fanAngle) / 2f, radius, Flat(point), pointRadius);
    }

    /// <param name="offset">From the actor to the middle of the rectangle's near side.</param>
    /// <param name="offsetAngle">Degrees from the facing to the direction of the rectangle.</param>
    /// <param name="width">From side to side.</param>
    /// <param name="length">How far it reaches ahead.</param>
    public static bool PointInRect(
        Vector3 position, Vector3 facing, Vector3 offset, float offsetAngle, float width, float length, Vector3 point, Transform? outline = null)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        FindCorners(corners, position, facing, offset, offsetAngle, width, length);
        if (outline.Exists())
            DrawRectangle(outline, corners[0], corners[1], corners[2], corners[3]);
        return IsInside(corners, point);
    }

    /// <summary>As <see cref="PointInRect"/>, for a circle: its middle is inside, or it holds a corner.</summary>
    public static bool CircleInRect(
        Vector3 position, Vector3 facing, Vector3 offset, float offsetAngle, float width, float length, Vector3 point, float pointRadius,
        Transform? outline = null, Transform? pointOutline = null)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        FindCorners(corners, position, facing, offset, offsetAngle, width, length);
        if (outline.Exists() && pointOutline.Exists())
        {
            DrawCircle(pointOutline, point, pointRadius);
            DrawRectangle(outline, corners[0], corners[1], corners[2], corners[3]);
        }
        if (IsInside(corners, point))
            return true;
        foreach (Vector3 corner in corners)
        {
            if (SquaredDistance(corner, point) <= pointRadius * pointRadius)
                return true;
        }
        return false;
    }

    /// <summary>Where an area is anchored, and the angle of its direction.</summary>
    private static Vector3 Place(Vector3 position, Vector3 facing, Vector3 offset, float offsetAngle, out float angle)
    {
        angle = ConvertAngle(offsetAngle) + GetDirectionAngleY_F(facing.Flat().Normalized());
        (float sine, float cosine) = MathF.SinCos(angle - MathF.PI);
        return position + new Vector3(offset.X * cosine + offset.Z * sine, offset.Y, offset.Z * cosine - offset.X * sine);
    }

    /// <summary>Whether a direction lies between the sides of a sector.</summary>
    private static bool IsBetweenSides(Vector3 offset, float angle, float fanAngle)
        => MathF.Abs(MathF.IEEERemainder(angle - GetDirectionAngleY_F(offset.Flat().Normalized()), MathF.Tau)) <= ConvertAngle(fanAngle) / 2f;

    /// <summary>The far corners, then the near ones: right, left, left, right.</summary>
    private static void FindCorners(
        Span<Vector3> corners, Vector3 position, Vector3 facing, Vector3 offset, float offsetAngle, float width, float length)
    {
        Vector3 near = Place(position, facing, offset, offsetAngle, out float angle);
        Vector3 far = near + GetDirFromAngle(angle) * length, side = GetDirFromAngle(angle + MathF.PI / 2f) * width / 2f;
        (corners[0], corners[1], corners[2], corners[3]) = (far + side, far - side, near - side, near + side);
    }

    private static bool IsInside(ReadOnlySpan<Vector3> corners, Vector3 point)
        => Multiply(corners[0], corners[1], point) * Multiply(corners[2], corners[3], point) >= 0f
            && Multiply(corners[1], corners[2], point) * Multiply(corners[3], corners[0], point) >= 0f;

    private static float SquaredDistance(Vector3 a, Vector3 b) => Vector2.DistanceSquared(Flat(a), Flat(b));

    private static Vector2 Flat(Vector3 point) => new(point.X, point.Z);
}
