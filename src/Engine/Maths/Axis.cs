/*
 * Names the unit vectors that Rotations and VectorMath use as default or helper axes.
 */
namespace Engine.Maths;

/// <summary>The directions of the world.</summary>
public static class Axis
{
    public static readonly Vector3 Right = new(1f, 0f, 0f);
    public static readonly Vector3 Up = new(0f, 1f, 0f);
    public static readonly Vector3 Forward = new(0f, 0f, 1f);
}
