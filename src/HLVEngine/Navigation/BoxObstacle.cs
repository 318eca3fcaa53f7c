using System.Numerics;

namespace HLVEngine.Navigation;

/// <summary>An axis-aligned box that stands in the way for a while.</summary>
internal readonly record struct BoxObstacle(Vector3 Min, Vector3 Max)
{
    public float Volume => (Max.X - Min.X) * (Max.Y - Min.Y) * (Max.Z - Min.Z);

    /// <summary>Where the foot of a body can't be because the body would touch the box.</summary>
    public BoxObstacle GrownBy(float bodyRadius, float bodyHeight)
        => new(Min - new Vector3(bodyRadius, bodyHeight, bodyRadius), Max + new Vector3(bodyRadius, 0f, bodyRadius));

    public bool Holds(Vector3 point) => Vector3.Clamp(point, Min, Max) == point;

    /// <summary>Whether a straight way goes through the box.</summary>
    public bool IsCrossedBy(Vector3 from, Vector3 to)
    {
        Vector3 displacement = to - from;
        float enter = 0f, leave = 1f;
        for (int axis = 0; axis < 3; axis++)
        {
            if (displacement[axis] == 0f)
            {
                if (from[axis] < Min[axis] || from[axis] > Max[axis])
                    return false;
                continue;
            }
            float first = (Min[axis] - from[axis]) / displacement[axis], second = (Max[axis] - from[axis]) / displacement[axis];
            enter = MathF.Max(enter, MathF.Min(first, second));
            leave = MathF.Min(leave, MathF.Max(first, second));
        }
        return enter <= leave;
    }
}
