using System.Text;
using Engine.Collisions;
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;

namespace Client.Worlds.Ground;

/// <summary>Answers what lies under a point of the world and where one can walk, and packs directions and small numbers as messages carry them.</summary>
/// <remarks>Heights are those of the first surface below a point; 0 where there is none.</remarks>
public static class GroundProbe
{
    /// <summary>Looks for the ground start this far above a point, which may lie below the surface.</summary>
    private const float Above = 300f;

    private const float CodesPerTurn = 65536f;

    private static readonly PerWorld<int> GroundLayerMask = new();

    /// <summary>Seconds since the device started.</summary>
    public static double GetTime() => Environment.TickCount64 / 1000.0;

    public static int GetGroundLayerMask() => GroundLayerMask.Value;

    /// <summary>Sets the layers that <see cref="GetSupportPlaneHeight"/> looks at; none until then.</summary>
    public static void SetGroundLayerMask(int mask) => GroundLayerMask.Value = mask;

    /// <summary>The height of whatever carries things below a point.</summary>
    /// <param name="position">The point; nothing above it counts.</param>
    /// <param name="radius">Of a ball that is dropped there; 0 for a thin ray.</param>
    public static float GetSupportPlaneHeight(Vector3 position, float radius)
        => Drop(position, radius, position.Y + (radius == 0f ? 100f : 50f), GroundLayerMask.Value, out float height) ? height : 0f;

    /// <summary>The ground that actors stand on.</summary>
    public static float GetNavMeshHeight(Vector3 position) => GetTerrainHeight(position, 0f);

    /// <summary>As <see cref="GetNavMeshHeight"/>, telling no ground from ground at height 0.</summary>
    public static bool FindGround(Vector3 position, out float height, string layerName = "Terrain")
        => DropOnLayer(position, layerName, 0f, out height);

    public static float GetTerrainHeight(Vector3 position, float radius) => GetLayerHeight(position, "Terrain", radius);

    /// <summary>Whether there is something of a layer under a point.</summary>
    public static bool IsInLayer(Vector3 position, string layerName, float radius) => DropOnLayer(position, layerName, radius, out _);

    public static float GetLayerHeight(Vector3 position, string layerName, float radius)
        => DropOnLayer(position, layerName, radius, out float height) ? height : 0f;

    /// <summary>A direction as messages carry it: 65536 codes a turn, from x towards z.</summary>
    public static int DirToAngle16(float x, float z) => (int)(MathF.Atan2(z, x) * (CodesPerTurn / MathF.Tau));

    public static Vector3 Angle16ToDir(int angle)
    {
        (float sine, float cosine) = MathF.SinCos(angle * (MathF.Tau / CodesPerTurn));
        return new(cosine, 0f, sine);
    }

    /// <summary>A fixed-point number with 8 bits of fraction.</summary>
    public static short ToFixed8(float value) => unchecked((short)(int)(value * 256f + 0.5f));

    /// <summary>A text as UTF-16, the low byte first.</summary>
    public static byte[] Utf8ToUnicode(string text) => Encoding.Unicode.GetBytes(text);

    public static string UnicodeToUtf8(byte[] bytes) => Encoding.Unicode.GetString(bytes);

    /// <summary>A component of the first thing on a ray; none when that hasn't got one.</summary>
    public static T? Raycast<T>(Ray ray) where T : class
        => Physics.RayCast(ray, out RayHit hit) ? hit.GameObject?.GetComponent<T>() : null;

    /// <summary>The first thing on a ray that carries a tag; empty when there is none.</summary>
    public static RayHit RaycastByTag(Ray ray, string tag)
        => Array.Find(Physics.RayCastAll(ray), hit => hit.GameObject?.CompareTag(tag) == true);

    /// <summary>Sets the main colour of all materials that an object shows itself with.</summary>
    public static void SetRendererColor(GameObject? target, Color color)
    {
        if (!target.Exists())
            return;
        foreach (Material? material in target.GetComponent<Renderer>()?.Materials ?? [])
            material.IfExists()?.Color = color;
    }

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

    private static bool DropOnLayer(Vector3 position, string layerName, float radius, out float height)
    {
        Vector3 start = position + Above * Axis.Up;
        return Drop(start, radius, radius == 0f ? position.Y + 1000f : start.Y + 50f, Layers.Mask(layerName), out height);
    }

    private static bool Drop(Vector3 start, float radius, float length, int layers, out float height)
    {
        Ray ray = new(start, -Axis.Up);
        bool isHit = radius == 0f ? Physics.RayCast(ray, out RayHit hit, length, layers) : Physics.SphereCast(ray, radius, out hit, length, layers);
        height = hit.Point.Y;
        return isHit;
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
