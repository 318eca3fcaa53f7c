/*
 * Checks a terrain from three sides: how many triangles it draws from afar, the normals at the
 * seam to a neighbour, and heights read from a scene file. The drawing tests build their ground
 * through Add, and the frame test counts what reaches the NullDevice. That device sits in the
 * static Graphics.Device, so the constructor sets it and Dispose puts a fresh one in its place.
 */
using System.Text;
using Engine.Collisions;
using Engine.Rendering;
using Engine.Rendering.Drawing;
using Engine.Rendering.Materials;
using Engine.Rendering.Meshes;
using Engine.Rendering.Renderers;
using Engine.Rendering.Views;
using Engine.Scene.Saving;

namespace Engine.Tests.Rendering.Renderers;

public sealed class TerrainTests : IDisposable
{
    private const int Columns = 65;

    private readonly World _world = new();
    private readonly NullDevice _device = new();

    public TerrainTests() => Graphics.Device = _device;

    public void Dispose()
    {
        _world.Dispose();
        Graphics.Device = new NullDevice();
    }

    [Fact]
    public void FarGroundIsDrawnWithFewerTriangles()
    {
        Add((x, z) => MathF.Sin(x * 0.3f) * MathF.Cos(z * 0.2f) * 3f);
        Camera camera = new GameObject("camera").AddComponent<Camera>();
        camera.Clear = CameraClear.Color;
        camera.FarPlane = 10_000f;
        camera.Transform.EulerAngles = new(90f, 0f, 0f);
        // The collection expression runs the query at once, so the three frames are rendered here,
        // one after the other, from rising heights.
        int[] triangles = [.. new[] { 20f, 200f, 2000f }.Select(height =>
        {
            camera.Transform.Position = new(32f, height, 32f);
            _world.RunFrame(0.02f);
            return _device.Drawn.Sum(call => call.Mesh.Triangles.Length / 3);
        })];
        Assert.True(triangles[0] > triangles[1] * 2 && triangles[1] > triangles[2] && triangles[2] > 0, string.Join(", ", triangles));
    }

    [Fact]
    public void NeighboursShareTheLightAlongTheirEdge()
    {
        // The heights meet at the seam: left ends with 64 * 0.5 = 32 and right begins with 32 + 0.
        // Both rise by 0.5 a unit, so the normal across the seam is (-0.5, 1, 0), normalized.
        Terrain left = Add((x, z) => x * 0.5f), right = Add((x, z) => 32f + x * 0.5f);
        right.Transform.Position = new(64f, 0f, 0f);
        left.SetNeighbors(null, null, right, null);
        DrawList list = new();
        list.Begin(camera: null);
        left.Draw(list);
        Mesh edge = list.Items.ToArray().Select(item => item.Mesh).First(mesh => mesh.Bounds.Max.X > 63.9f);
        Vector3 slope = new Vector3(-0.5f, 1f, 0f).Normalized();
        // Vertices at the far left are exempt, as left has no neighbour there.
        for (int i = 0; i < edge.VertexCount; i++)
            Assert.True(edge.Vertices[i].X < 1f || (edge.Normals[i] - slope).Length() < 0.01f, $"{edge.Vertices[i]}: {edge.Normals[i]}");
    }

    [Fact]
    public void FileGivesATerrainItsHeights()
    {
        const string file = """{ "components": [{ "type": "TerrainCollider", "Points": [0, 0, 0, 4, 4, 4], "Columns": 3, "Size": [2, 10] }] }""";
        SceneFile.Read(Encoding.UTF8.GetBytes(file), "ground", (_, _) => null)[0].Clone();
        _world.RunFrame(0.02f);
        Assert.True(Physics.RayCast(new(1f, 50f, 5f), -Axis.Up, out RayHit hit, 100f));
        // Six points in three columns make two rows, with heights 0 and 4. The ray falls at z = 5
        // of 10, halfway between them, hence 2.
        Assert.Equal(2f, hit.Point.Y, 0.001f);
    }

    private static Terrain Add(Func<int, int, float> height)
    {
        float[] heights = [.. Enumerable.Range(0, Columns * Columns).Select(i => height(i % Columns, i / Columns))];
        GameObject ground = new("ground", typeof(TerrainCollider), typeof(Terrain));
        // 65 columns over a size of 64 put the points one unit apart, so x and z in the height
        // function are also local positions.
        ground.GetComponent<TerrainCollider>()!.Heights = new(heights, Columns, new(Columns - 1));
        Terrain terrain = ground.GetComponent<Terrain>()!;
        terrain.SharedMaterial = BuiltInMaterials.Lit;
        return terrain;
    }
}
