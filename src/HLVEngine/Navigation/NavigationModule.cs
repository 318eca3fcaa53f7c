using System.Numerics;

namespace HLVEngine.Navigation;

/// <summary>The library's entry points to where one can walk on the current map. Main thread only.</summary>
/// <remarks>Points are in the world, in metres. Without a map there is no ground to stand on.</remarks>
public static class NavigationModule
{
    /// <summary>Whether somebody can stand at a point.</summary>
    public static bool is_valid_point(float x, float y, float z) => false;

    /// <summary>Goes straight over the ground as far as it is free.</summary>
    public static void raytest(Vector3 from, Vector3 to, out Vector3 hit) => hit = from;

    /// <summary>As <see cref="raytest"/>, also telling where the border faces that stopped the way; zero when none did.</summary>
    public static void raynormaltest(Vector3 from, Vector3 to, out Vector3 hit, out Vector3 normal) => (hit, normal) = (from, default);

    /// <summary>Whether a straight way crosses an obstacle that was added while the game runs.</summary>
    public static bool HitTestObstacle(Vector3 from, Vector3 to) => false;

    /// <summary>Finds a way. Returns the count of its points, both ends included; 0 when there is none.</summary>
    public static int findPath(Vector3 from, Vector3 to, Span<Vector3> path) => 0;

    /// <summary>Makes added and removed obstacles count.</summary>
    public static void updateobstacle() { }

    public static void addboxobstacle(Vector3 min, Vector3 max) { }

    /// <summary>Removes the smallest box that holds both points.</summary>
    public static void removeboxobstacle(Vector3 a, Vector3 b) { }

    public static void clearAllTempObstacles() { }

    /// <summary>Writes the obstacles to a file.</summary>
    public static void saveObstaclesAll(string path) { }

    /// <summary>Frees what queries keep in memory; the next one makes it anew.</summary>
    public static void release_explorer() { }

    /// <summary>Opens a map's ground in place of the former one.</summary>
    /// <returns>False when the file is missing or damaged; then there is no ground.</returns>
    public static bool mapload_bin(string path) => false;

    /// <summary>Puts up the obstacles of a file.</summary>
    public static bool maploadob_bin(string path) => false;

    /// <summary>The count of numbers that the ground's triangles take: nine for each.</summary>
    public static int get_vb_size() => 0;

    /// <summary>Copies the ground's triangles: three corners each, x, y and z.</summary>
    public static bool get_vb(Span<float> buffer) => false;

    /// <summary>Whether the square metre around a point is free to walk.</summary>
    public static bool exp_GetPixel(float x, float z) => false;
}
