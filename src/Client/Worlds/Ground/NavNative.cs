using HLVEngine.Navigation;

namespace Client.Worlds.Ground;

/// <summary>The navigation mesh of the current map, with obstacles that come and go.</summary>
[ForScripts(OnlyMarked = true)]
public static class NavNative
{
    /// <summary>The most points that a path has.</summary>
    public const int LongestPath = 768;

    internal static NavigationModule Module => World.Current.System<State>().Module;

    /// <summary>Whether somebody can stand at a point.</summary>
    public static bool IsValidPoint(float x, float y, float z) => Module.is_valid_point(x, y, z);

    /// <summary>Goes straight over the ground as far as it is free: to the end, or to the border that is in the way.</summary>
    [ForScripts]
    public static void RayTest(Vector3 from, Vector3 to, out Vector3 hit) => Module.raytest(from, to, out hit);

    /// <summary>As <see cref="RayTest"/>, also telling where the border faces: towards the start. Zero when nothing is in the way.</summary>
    [ForScripts]
    public static void RayNormalTest(Vector3 from, Vector3 to, out Vector3 hit, out Vector3 normal)
        => Module.raynormaltest(from, to, out hit, out normal);

    /// <summary>Whether a straight way crosses an obstacle that was added while the game runs.</summary>
    public static bool HitTestObstacle(Vector3 from, Vector3 to) => Module.HitTestObstacle(from, to);

    /// <summary>Makes added and removed obstacles count.</summary>
    public static void UpdateObstacle() => Module.updateobstacle();

    /// <summary>The corners of a path, both ends included; none when there is no path.</summary>
    [ForScripts]
    public static Vector3[] FindPath(Vector3 from, Vector3 to)
    {
        Span<Vector3> path = stackalloc Vector3[LongestPath];
        return path[..FindPath(from, to, path)].ToArray();
    }

    /// <summary>Finds a path. Returns the count of its corners, both ends included; 0 when there is none.</summary>
    [NotForScripts]
    public static int FindPath(Vector3 from, Vector3 to, Span<Vector3> path) => Module.findPath(from, to, path);

    /// <summary>The count of numbers in <see cref="GetVertexBuffer"/>: nine a triangle.</summary>
    public static int GetVertexBufferSize() => Module.get_vb_size();

    /// <summary>Copies the walkable triangles: three corners each, x, y and z.</summary>
    public static bool GetVertexBuffer(Span<float> buffer) => Module.get_vb(buffer);

    /// <summary>Opens a map's walkable ground in place of the former one.</summary>
    public static bool MapLoadBin(string path) => Module.mapload_bin(path);

    /// <summary>Puts up the obstacles of a file.</summary>
    public static bool MapLoadObstacles(string path) => Module.maploadob_bin(path);

    /// <summary>Writes all obstacles to a file.</summary>
    public static void SaveObstaclesAll(string path) => Module.saveObstaclesAll(path);

    public static void AddBoxObstacle(Vector3 min, Vector3 max) => Module.addboxobstacle(min, max);

    /// <summary>Removes the smallest box that holds both points.</summary>
    public static void RemoveBoxObstacle(Vector3 a, Vector3 b) => Module.removeboxobstacle(a, b);

    public static void ClearAllTempObstacles() => Module.clearAllTempObstacles();

    /// <summary>Frees what queries keep in memory; the next one makes it anew.</summary>
    public static void ReleaseExplorer() => Module.release_explorer();

    private sealed class State : WorldSystem
    {
        public readonly NavigationModule Module = new();
    }
}
