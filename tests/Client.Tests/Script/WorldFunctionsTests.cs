/*
 * Checks GameUtil's world functions from Lua: ground heights, distances, skill areas, lightmaps
 * and fence meshes. The constructor places one terrain box, which all height queries hit or miss,
 * and defines the Lua function v, which makes the vector tables that GameUtil takes as positions.
 */
using Client.Core;
using Client.Lua;
using Client.Script;
using Client.Tests.App;
using Client.Tests.Lua;
using Client.Worlds.Ground;
using Engine.Collisions;
using Engine.Rendering.Lighting;
using Engine.Rendering.Renderers;
using Engine.Rendering.Textures;

namespace Client.Tests.Script;

public sealed class WorldFunctionsTests : IDisposable
{
    private readonly World _world = new();
    private readonly ScriptHost _scripts = new();

    public WorldFunctionsTests()
    {
        SleepingEntry.Add();
        GameUtil.Register(_scripts.L);
        _scripts.Run("function v(x, y, z) return { x = x, y = y, z = z } end");
        GameObject ground = new("ground") { Layer = GameLayers.Terrain };
        // The box is one unit high and centred at 2.5, so its top lies at 3, the height expected
        // below.
        ground.Transform.Position = new(0f, 2.5f, 0f);
        ground.AddComponent<BoxCollider>();
    }

    public void Dispose()
    {
        _scripts.Dispose();
        _world.Dispose();
    }

    /// <summary>
    /// A start at y = -50 still finds the top at 3, while x = 9 misses the box and gives 0. The
    /// mask setter returns nothing, so "or" goes on to the sum 3 + 256 = 259. From (1, 2, 3) to (1,
    /// 6, 6) the distance is 5, and 3 without the height, joined as "53". Lerp holds its factor to
    /// 1, so 7 gives the end point.
    /// </summary>
    [Theory]
    [InlineData("GameUtil.GetNavMeshHeight(v(0, -50, 0))", "3")]
    [InlineData("GameUtil.GetNavMeshHeight(v(9, 0, 0))", "0")]
    [InlineData("GameUtil.GetSupportPlaneHeight(v(0, 0, 0))", "0")] // no layers chosen
    [InlineData("GameUtil.SetSupportPlaneRaycastMask(256) or GameUtil.GetSupportPlaneHeight(v(0, 0, 0)) + GameUtil.GetSupportPlaneRaycastMask()", "259")]
    [InlineData("tostring(GameUtil.IsInLayer(v(0, 0, 0), 'Terrain')) .. GameUtil.GetLayerHeight(v(0, 0, 0), 'Building')", "true0")]
    [InlineData("table.concat({ select(2, GameUtil.CheckLinePointAvailable(v(1, 7, 2), v(1, 7, 2))) }, ' ')", "1 2")]
    [InlineData("GameUtil.Distance(v(1, 2, 3), v(1, 6, 6)) .. GameUtil.DistanceH(v(1, 2, 3), v(1, 6, 6))", "53")]
    [InlineData("GameUtil.Lerp(v(0, 0, 0), v(2, 4, 6), 7).y", "4")]
    [InlineData("select(2, pcall(GameUtil.GetNavMeshHeight, 5))", "GetNavMeshHeight: param 1 must be vector3")]
    [InlineData("select(2, pcall(GameUtil.GetLayerHeight, v(0, 0, 0)))", "IsInLayer: param 2 must be string")]
    [InlineData("select(2, pcall(GameUtil.SetSceneLod, 1))", "AddSceneLod: param 1 must be GameObject")]
    public void Values(string expression, string expected) => Assert.Equal(expected, _scripts.Run("return " + expression));

    [Theory]
    [InlineData("3, 0, 2", true)]
    [InlineData("3.01, 0, 2", false)]
    [InlineData("3.01, 0.1, 2", true)]
    [InlineData("1, 0, 4", false)]
    public void AreasOfSkillsHoldPointsAndCircles(string radiusAndShape, bool isInside)
    {
        // The three numbers are the point's x, the radius of its circle and the shape. With a
        // reach of 3, x = 3 is still inside and 3.01 is not, unless a radius of 0.1 makes the
        // circle touch the area. The point's height of 9 plays no part.
        string[] numbers = radiusAndShape.Split(", ");
        Assert.Equal(isInside ? "true" : "false", _scripts.Run(
            $"return tostring(GameUtil.PointInRange(v(0, 0, 0), v(1, 0, 0), v({numbers[0]}, 9, 0), 0, 0, 0, 3, 0, {numbers[2]}, {numbers[1]}))"));
    }

    [Fact]
    public void LightmapsAreTheTexturesOfATable()
    {
        LuaHelper.PushObject(_scripts.L, new Texture2D(4, 4));
        LuaNativeApi.SetGlobal(_scripts.L, "picture");
        // The table's middle entry is no texture and is left out, while the same picture twice
        // counts twice.
        _scripts.Run("GameUtil.SetLightmaps({ picture, GameObject.GameObject('none'), picture })");
        Assert.Equal(2, LightmapSettings.Lightmaps.Length);
        _scripts.Run("GameUtil.SetLightmaps(nil)");
        Assert.Empty(LightmapSettings.Lightmaps);
    }

    [Fact]
    public void FencesStandAlongTheirPoints()
    {
        GameObject fence = new("fence");
        fence.AddComponent<MeshFilter>();
        _scripts.Run("GameUtil.CreateFencingMesh(GameObject.Find('fence'), { v(0, 1, 0), v(3, 7, 4) })");
        var mesh = fence.GetComponent<MeshFilter>()!.Mesh;
        // Each point gives two vertices, one unit below it and two above: y = 1 becomes 0 and 3, y
        // = 7 becomes 6 and 9.
        Assert.Equal([new(0f, 0f, 0f), new(0f, 3f, 0f), new(3f, 6f, 4f), new(3f, 9f, 4f)], mesh.Vertices.ToArray());
        // The last two triangles cover the same area as the first two with the opposite winding,
        // so the fence has a face on either side.
        Assert.Equal([0, 1, 2, 1, 3, 2, 2, 3, 0, 3, 1, 0], mesh.Triangles.ToArray());
        Assert.Equal(new Vector2(1f, 1f), mesh.TexCoords[3]);
    }
}
