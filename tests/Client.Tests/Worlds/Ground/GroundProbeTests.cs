using Client.Worlds.Ground;
using Engine.Collisions;

namespace Client.Tests.Worlds.Ground;

public sealed class GroundProbeTests : IDisposable
{
    private readonly World _world = new();

    public void Dispose()
    {
        GroundProbe.SetGroundLayerMask(0);
        _world.Dispose();
    }

    [Theory]
    [InlineData(1f, 0f, 0)]
    [InlineData(0f, 1f, 16384)]
    [InlineData(-1f, 0f, 32768)]
    [InlineData(0f, -1f, -16384)]
    [InlineData(1f, 1f, 8192)]
    public void DirectionsTravelAsCodes(float x, float z, int code)
    {
        Assert.Equal(code, GroundProbe.DirToAngle16(x, z));
        Vector3 direction = GroundProbe.Angle16ToDir((short)code);
        Assert.Equal(0f, Vector3.Distance(Vector3.Normalize(new(x, 0f, z)), direction), 0.001f);
    }

    [Theory]
    [InlineData(1f, 256)]
    [InlineData(0.5f, 128)]
    [InlineData(0.001f, 0)]
    [InlineData(0.003f, 1)]
    [InlineData(-0.003f, 0)]
    [InlineData(-0.5f, -127)]
    [InlineData(-1.003f, -256)]
    public void SmallNumbersTravelWithEightBitsOfFraction(float value, short code) => Assert.Equal(code, GroundProbe.ToFixed8(value));

    [Fact]
    public void HeightsAreThoseOfTheLayer()
    {
        Box("Terrain", 2f);
        Box("Building", 8f);
        Vector3 below = new(0f, -290f, 0f), aside = new(20f, 0f, 0f);
        Assert.Equal(2f, GroundProbe.GetNavMeshHeight(below), 0.001f);
        Assert.Equal(8f, GroundProbe.GetLayerHeight(default, "Building", 0.5f), 0.001f);
        Assert.Equal((0f, false, true), (GroundProbe.GetNavMeshHeight(aside), GroundProbe.IsInLayer(aside, "Terrain", 0f), GroundProbe.IsInLayer(default, "Terrain", 0f)));
        Assert.Equal(0f, GroundProbe.GetSupportPlaneHeight(new(0f, 50f, 0f), 0f)); // no layers chosen yet
        GroundProbe.SetGroundLayerMask(Layers.Mask("Terrain", "Building"));
        Assert.Equal(8f, GroundProbe.GetSupportPlaneHeight(new(0f, 50f, 0f), 0f), 0.001f);
        Assert.Equal(2f, GroundProbe.GetSupportPlaneHeight(new(0f, 5f, 0f), 0f), 0.001f); // between the two
    }

    [Fact]
    public void RaysFindWhatCarriesATag()
    {
        Box("Default", 8f);
        Box("Default", 2f).Tag = "Ground";
        Ray down = new(new(0f, 20f, 0f), -Axis.Up);
        Assert.Equal(2f, GroundProbe.RaycastByTag(down, "Ground").Point.Y, 0.001f);
        Assert.Null(GroundProbe.RaycastByTag(down, "Building").Collider);
        Assert.Equal(7.5f, GroundProbe.Raycast<BoxCollider>(down)!.Transform.Position.Y);
    }

    private static GameObject Box(string layer, float top)
    {
        GameObject box = new("box") { Layer = Layers.FromName(layer) };
        box.Transform.Position = new(0f, top - 0.5f, 0f);
        box.AddComponent<BoxCollider>();
        return box;
    }
}
