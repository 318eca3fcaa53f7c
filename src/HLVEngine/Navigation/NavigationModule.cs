using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.Json;
using HLVEngine.Packages;

namespace HLVEngine.Navigation;

/// <summary>The library's entry points to the navigation mesh of one map at a time. Main thread only.</summary>
/// <remarks>
/// Points are in the world, in metres. There is one ground at each place, so a point counts as the place under or above
/// it. Without a map there is no ground to stand on.
/// </remarks>
public sealed class NavigationModule
{
    private MapGround? _ground;

    /// <summary>Whether somebody can stand at a place.</summary>
    public bool is_valid_point(float x, float y, float z) => _ground?.IsValid(new(x, z)) ?? false;

    /// <summary>Ray cast over the ground: goes straight on as far as it is free.</summary>
    public void raytest(Vector3 from, Vector3 to, out Vector3 hit) => raynormaltest(from, to, out hit, out _);

    /// <summary>As <see cref="raytest"/>, also telling where the border faces that stopped the way; zero when none did.</summary>
    public void raynormaltest(Vector3 from, Vector3 to, out Vector3 hit, out Vector3 normal)
        => (hit, normal) = _ground?.Follow(from, to) ?? (from, default);

    /// <summary>Whether a straight way crosses an obstacle that was added while the game runs.</summary>
    public bool HitTestObstacle(Vector3 from, Vector3 to) => _ground?.IsBlocked(from, to) ?? false;

    /// <summary>Finds a path; ends a little off the ground are moved onto it.</summary>
    /// <returns>The count of its corners, both ends included; 0 when there is none.</returns>
    public int findPath(Vector3 from, Vector3 to, Span<Vector3> path) => _ground?.FindPath(from, to, path) ?? 0;

    /// <summary>Makes added and removed obstacles count.</summary>
    public void updateobstacle() => _ground?.Update();

    public void addboxobstacle(Vector3 min, Vector3 max) => _ground?.Add(new(Vector3.Min(min, max), Vector3.Max(min, max)));

    /// <summary>Removes the smallest box that holds both points.</summary>
    public void removeboxobstacle(Vector3 a, Vector3 b) => _ground?.Remove(a, b);

    public void clearAllTempObstacles() => _ground?.RemoveAll();

    /// <summary>Writes the obstacles to a file: six numbers each, the low and the high corner.</summary>
    public void saveObstaclesAll(string path)
    {
        float[][] boxes = [.. (_ground?.Obstacles ?? []).Select(box => new[] { box.Min.X, box.Min.Y, box.Min.Z, box.Max.X, box.Max.Y, box.Max.Z })];
        try
        {
            File.WriteAllBytes(path + ".tmp", JsonSerializer.SerializeToUtf8Bytes(boxes));
            File.Move(path + ".tmp", path, overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            LibraryLog.Error($"the obstacles can't be written to {path}: {error.Message}");
        }
    }

    /// <summary>Frees what searches keep in memory; the next one makes it anew.</summary>
    public void release_explorer() => _ground?.ForgetSearches();

    /// <summary>Opens a map's ground, without obstacles, in place of the former one.</summary>
    /// <returns>False when the file is missing or damaged, which is logged; then there is no ground.</returns>
    public bool mapload_bin(string path)
    {
        _ground = null;
        return Read(path, file => _ground = new(GroundFile.Read(file)));
    }

    /// <summary>Puts up the obstacles of a file beside those that stand.</summary>
    public bool maploadob_bin(string path) => Read(path, file =>
    {
        float[][] boxes = JsonSerializer.Deserialize<float[][]>(file) ?? [];
        if (!boxes.All(box => box is { Length: 6 }))
            throw new InvalidDataException("an obstacle needs six numbers");
        foreach (float[] box in boxes)
            addboxobstacle(new(box), new(box.AsSpan(3)));
    });

    /// <summary>The count of numbers that the ground's triangles take: nine for each.</summary>
    public int get_vb_size() => 3 * (_ground?.Triangles().Count ?? 0);

    /// <summary>Copies the ground's triangles: three corners each, x, y and z.</summary>
    public bool get_vb(Span<float> buffer)
        => _ground is not null && MemoryMarshal.Cast<Vector3, float>(CollectionsMarshal.AsSpan(_ground.Triangles())).TryCopyTo(buffer);

    /// <summary>Whether the square metre around a place is free to walk.</summary>
    public bool exp_GetPixel(float x, float z) => _ground?.Cells.IsFree(x, z) ?? false;

    private static bool Read(string path, ReadOnlySpanAction read)
    {
        nint address = 0;
        try
        {
            if (!PackageFiles.exp_af_ReadFileAllBytes(path, out address, out int length) && !PackageFiles.exp_af_ReadSepFileAllBytes(path, out address, out length))
                throw new FileNotFoundException("there is no such file");
            read(new NativeBuffer(address, length).Bytes);
            return true;
        }
        catch (Exception error) when (error is IOException or InvalidDataException or JsonException)
        {
            LibraryLog.Error($"{path} can't be used: {error.Message}");
            return false;
        }
        finally
        {
            PackageFiles.exp_af_ReleaseFileBuffer(address);
        }
    }

    private delegate void ReadOnlySpanAction(ReadOnlySpan<byte> file);
}
