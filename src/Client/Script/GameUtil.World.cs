using Client.Lua;
using Client.Skills.Ranges;
using Client.Worlds.Ground;

namespace Client.Script;

/// <summary>Where the ground is and what is free to walk; distances and areas.</summary>
public static partial class GameUtil
{
    /// <summary>Things that carry somebody are looked for from this far above a point.</summary>
    private const float AboveHead = 50f;

    /// <summary>Sets the layers that <see cref="GetSupportPlaneHeight"/> looks at.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void SetSupportPlaneRaycastMask(int layers) => GroundProbe.SetGroundLayerMask(layers);

    [ScriptFunction]
    public static int GetSupportPlaneRaycastMask() => GroundProbe.GetGroundLayerMask();

    /// <summary>The height of whatever would carry somebody at a point; 0 when there is nothing.</summary>
    [ScriptFunction]
    public static float GetSupportPlaneHeight(Vector3 point) => GroundProbe.GetSupportPlaneHeight(point + AboveHead * Axis.Up, 0f);

    /// <summary>The height of the ground under a point; 0 when there is none.</summary>
    [ScriptFunction]
    public static float GetNavMeshHeight(Vector3 point) => GroundProbe.GetNavMeshHeight(point);

    /// <summary>Whether there is something of a layer under a point.</summary>
    [ScriptFunction]
    public static bool IsInLayer(Vector3 point, string layer) => GroundProbe.IsInLayer(point, layer, 0f);

    [ScriptFunction(ErrorName = nameof(IsInLayer))]
    public static float GetLayerHeight(Vector3 point, string layer) => GroundProbe.GetLayerHeight(point, layer, 0f);

    /// <summary>Whether the way around a centre is free to walk.</summary>
    [ScriptFunction]
    public static bool CheckArcPointAvailable(Vector3 start, Vector3 end, Vector3 centre) => GroundProbe.CheckArcPointAvailable(start, end, centre);

    /// <summary>Whether a straight way is free to walk, and x and z of the last free place on it.</summary>
    [ScriptFunction]
    public static (bool IsFree, float X, float Z) CheckLinePointAvailable(Vector3 start, Vector3 end)
    {
        Vector3 lastFree = start;
        bool isFree = GroundProbe.CheckLinePointAvailable(ref lastFree, start, end);
        return (isFree, lastFree.X, lastFree.Z);
    }

    /// <summary>Makes obstacles count that were added or removed.</summary>
    [ScriptFunction]
    public static void UpdateRecast() => NavNative.UpdateObstacle();

    [ScriptFunction(IsLenient = true)]
    public static float Distance(Vector3 left, Vector3 right) => Vector3.Distance(left, right);

    /// <summary>The distance on the ground, heights aside.</summary>
    [ScriptFunction(IsLenient = true)]
    public static float DistanceH(Vector3 left, Vector3 right) => Vector3.Distance(left.Flat(), right.Flat());

    [ScriptFunction(IsLenient = true)]
    public static Vector3 Lerp(Vector3 start, Vector3 end, float part) => VectorMath.Lerp(start, end, part);

    /// <summary>The place of a scene object in the world as three numbers.</summary>
    [ScriptFunction(IsLenient = true)]
    public static (float X, float Y, float Z) RawGetPosition(GameObject target)
    {
        Vector3 position = target.Transform.Position;
        return (position.X, position.Y, position.Z);
    }

    /// <summary>Whether something lies in the area of a skill.</summary>
    /// <param name="position">Where the actor stands.</param>
    /// <param name="facing">Where it looks.</param>
    /// <param name="point">What is tested.</param>
    /// <param name="turn">Degrees from there to the area.</param>
    /// <param name="sideways">The area's offset.</param>
    /// <param name="ahead">The area's offset.</param>
    /// <param name="width">Of a rectangle, or the radius.</param>
    /// <param name="length">Of a rectangle, or the degrees of a sector.</param>
    /// <param name="shape">1 rectangle, 2 circle, 3 sector.</param>
    /// <param name="pointRadius">The radius of what is tested.</param>
    [ScriptFunction(ErrorName = nameof(AddChargeBehavior))]
    public static bool PointInRange(
        Vector3 position, Vector3 facing, Vector3 point, float turn, float sideways, float ahead, float width, float length,
        [ArgumentError("AddChargeBehavior: param 9 must be float")] int shape, float pointRadius)
    {
        Vector3 offset = new(sideways, 0f, ahead);
        const int rectangle = 1, circle = 2, fan = 3;
        return (shape, pointRadius > 0f) switch
        {
            (rectangle, true) => RangeHelper.CircleInRect(position, facing, offset, turn, width, length, point, pointRadius),
            (rectangle, false) => RangeHelper.PointInRect(position, facing, offset, turn, width, length, point),
            (circle, true) => RangeHelper.CircleInCircle(position, facing, offset, turn, radius: width, point, pointRadius),
            (circle, false) => RangeHelper.PointInCircle(position, facing, offset, turn, radius: width, point),
            (fan, true) => RangeHelper.CircleInFan(position, facing, offset, turn, radius: width, pointRadius, fanAngle: length, point),
            (fan, false) => RangeHelper.PointInFan(position, facing, offset, turn, radius: width, fanAngle: length, point),
            _ => false,
        };
    }
}
