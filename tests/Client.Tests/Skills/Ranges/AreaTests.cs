/*
 * Checks what ranges look like on screen: SectorArea's meshes, MonsterWarningArea's outlines and
 * AlertRange's marks. The mesh test changes fields from a script and calls CreateMesh after each
 * change, as nothing is rebuilt until then. Its steps build on each other, because radius,
 * segments and type carry over from one script to the next. The other two tests need a frame
 * before their result can be seen.
 */
using Client.Skills.Ranges;
using Client.Tests.Actors;
using Engine.Particles;
using Engine.Rendering.Meshes;
using Engine.Rendering.Renderers;

namespace Client.Tests.Skills.Ranges;

public sealed class AreaTests : IDisposable
{
    private readonly ActorWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void FansAndRectanglesAreBuiltWhenTheirSizesChange()
    {
        _world.Scripts.Run("""area = actor:AddComponent("SectorArea") area.myMeshType = 0 area:CreateMesh()""");
        // Fetched once and read to the end, so rebuilding has to fill this mesh instead of putting
        // another in its place.
        Mesh mesh = _world.Body.GetComponent<MeshFilter>()!.Mesh;
        // Ten segments: one centre and eleven rim points make 12 vertices, and ten triangles make
        // 30 indices. The rim runs from +50 to -50 degrees about the X axis, an angle of 100.
        Assert.Equal((12, 30), (mesh.VertexCount, mesh.Triangles.Length));
        Assert.Equal(50f, MathF.Atan2(mesh.Vertices[1].Z, mesh.Vertices[1].X) * 180f / MathF.PI, 0.01f);
        Assert.Equal(-50f, MathF.Atan2(mesh.Vertices[11].Z, mesh.Vertices[11].X) * 180f / MathF.PI, 0.01f);

        _world.Scripts.Run("area.radius = 2.0005 area:CreateMesh()");
        // A change of 0.0005 is too small to count, so the radius stays 2.
        Assert.Equal(2f, mesh.Vertices[1].Length(), 0.0001f);
        _world.Scripts.Run("area.segments = 2147483647 area:CreateMesh()");
        // The number of segments is capped, so a huge value can't exhaust memory. The next step
        // shows the other end: 0 segments still give one triangle.
        Assert.InRange(mesh.VertexCount, 100, 10_000);
        _world.Scripts.Run("area.radius, area.segments = 2.002, 0 area:CreateMesh()");
        Assert.Equal((3, 2.002f), (mesh.VertexCount, MathF.Round(mesh.Vertices[1].Length(), 4)));

        _world.Scripts.Run("area.myMeshType, area.width, area.height = 1, 4, 6 area:CreateMesh()");
        // The height of 6 lies along X and the width of 4 along Z, both centred on the origin.
        Assert.Equal([new(-3f, 0f, -2f), new(3f, 0f, -2f), new(3f, 0f, 2f), new(-3f, 0f, 2f)], mesh.Vertices.ToArray());
        _world.Scripts.Run("area.width = 0 area:CreateMesh()");
        // An invalid size is reported and the last good mesh stays.
        Assert.Equal(4, mesh.VertexCount);
        Assert.Equal(["width or height is need big then zero! "], _world.Scripts.Errors);
        _world.Scripts.Run("area.myMeshType = 0 area:CreateMesh()");
        Assert.Equal(3, mesh.VertexCount);
    }

    [Theory]
    [InlineData(1, 5)]
    [InlineData(2, 101)]
    [InlineData(3, 100)]
    public void WarningsShowTheirOutlineUntilTheyAreHidden(int kind, int points)
    {
        _world.Scripts.Run($"""warning = actor:AddComponent("MonsterWarningArea") warning:Init({kind}, 3, 60)""");
        _world.Run(0.1f);
        LineRenderer line = _world.Body.GetComponent<LineRenderer>()!;
        Assert.Equal(points, line.PositionCount);
        _world.Scripts.Run("warning:Show(false)");
        // Hiding takes effect at once, without a frame, and keeps the renderer on the object.
        Assert.False(line.Enabled);
    }

    [Theory]
    [InlineData(12f, false, false)]
    [InlineData(5f, true, false)]
    [InlineData(3f, false, true)]
    public void MarksTellHowNearSomebodyIs(float distance, bool isNear, bool isVeryNear)
    {
        GameObject visitor = new("visitor"), near = new("near"), veryNear = new("very near");
        visitor.Transform.Position = new(0f, 0f, distance);
        AlertRange range = _world.Actor.GameObject.AddComponent<AlertRange>();
        range.Init(visitor.Transform, outerRadius: 10f, innerRadius: 4f, near, veryNear);
        _world.Run(0.1f);
        // The marks exclude each other: within the inner radius of 4 only the closer one shows,
        // and beyond the outer radius of 10 neither does.
        Assert.Equal((isNear, isVeryNear), (near.ActiveSelf, veryNear.ActiveSelf));
        visitor.DestroyNow();
        _world.Run(0.1f);
        // With nobody left to watch, the range switches itself off.
        Assert.False(range.Enabled);
    }
}
