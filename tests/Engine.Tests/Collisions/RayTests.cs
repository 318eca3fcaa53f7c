/*
 * Checks ray and sphere casts against boxes, spheres, capsules, terrain and meshes, along with the
 * containment test of PolygonOutline. Ground and Box create the usual targets, and the expected
 * hits come from plain geometry. Colliders register with the current world without being handed to
 * it, so each test owns one world and disposes it. All but one of the tests run no frame, which
 * means that a query must see colliders as they were last moved, scaled or switched.
 */
using Engine.Collisions;
using Engine.Rendering.Meshes;

namespace Engine.Tests.Collisions;

public sealed class RayTests : IDisposable
{
    private static readonly Vector3 Down = new(0f, -1f, 0f);

    private readonly World _world = new();

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData(300f)]
    [InlineData(10_000f)]
    [InlineData(200_000f)]
    public void RayFromHighAboveFindsTheExactGround(float height)
    {
        Ground();
        // The 41 rays cover x from 0 to 20, so the first and the last meet the very rim of the
        // terrain.
        for (int i = 0; i <= 40; i++)
        {
            float x = i * 0.5f; // every other ray runs along an edge
            // The length grows with the height, since the ground would otherwise be out of reach
            // for the higher rows.
            Assert.True(Physics.RayCast(new(x, height, 5f), Down, out RayHit hit, height + 1000f));
            Assert.Equal(x * 0.1f, hit.Point.Y, 0.0005f);
            Assert.True(hit.Normal.Y > 0.9f);
        }
    }

    /// <summary>
    /// The cube's top is at y = 1, which is 10 below the ray's start, so 9.9 just fails. The sphere
    /// of radius 1 starts one unit higher and also needs 10. Zero, negative and NaN lengths must
    /// count as no hit instead of as unlimited.
    /// </summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(-5f)]
    [InlineData(float.NaN)]
    [InlineData(9.9f)]
    public void RayThatIsTooShortHitsNothing(float length)
    {
        Box(Vector3.Zero, Vector3.One * 2f);
        Assert.False(Physics.RayCast(new(0f, 11f, 0f), Down, out RayHit hit, length));
        Assert.Null(hit.Collider);
        Assert.False(Physics.SphereCast(new Ray(new(0f, 12f, 0f), Down), 1f, out _, length));
    }

    /// <summary>
    /// The broken colliders have a bad size, center, radius or height. If such bounds spoiled a
    /// shared search structure, the intact ground would no longer be found.
    /// </summary>
    [Theory]
    [InlineData(float.NaN)]
    [InlineData(float.PositiveInfinity)]
    public void ColliderThatIsNowhereHidesNothingElse(float fault)
    {
        Collider ground = Ground();
        Box(new(5f, 20f, 5f), new(1f, fault, 1f));
        Box(new(15f, 20f, 5f), Vector3.One).Center = new(fault);
        new GameObject("ball").AddComponent<SphereCollider>().Radius = fault;
        new GameObject("capsule").AddComponent<CapsuleCollider>().Height = fault;
        // The second round repeats the casts after a frame, in case the world's own update brings
        // the bad values in.
        for (int i = 0; i < 2; i++)
        {
            Assert.True(Physics.RayCast(new(10f, 10f, 5f), Down, out RayHit hit));
            Assert.Same(ground, hit.Collider);
            Assert.True(Physics.SphereCast(new Ray(new(10f, 10f, 5f), Down), 0.5f, out hit));
            Assert.Same(ground, hit.Collider);
            _world.RunFrame(0.02f);
        }
    }

    /// <summary>
    /// Surfaces are one-sided: a ray from under the terrain or from inside the box passes through.
    /// Only the start at 53, outside the box top at 52, hits, at distance 1.
    /// </summary>
    [Fact]
    public void OnlyTheOutsideIsHit()
    {
        Collider ground = Ground(), box = Box(new(0f, 50f, 0f), Vector3.One * 4f);
        Assert.False(ground.RayCast(new Ray(new(5f, -10f, 5f), Axis.Up), out _));
        Assert.False(Physics.RayCast(new(5f, -10f, 5f), Down, out _));
        Assert.False(box.RayCast(new Ray(new(0f, 50f, 0f), Down), out _));
        Assert.True(box.RayCast(new Ray(new(0f, 53f, 0f), Down), out RayHit hit));
        Assert.Equal(1f, hit.Distance, 0.0001f);
    }

    [Fact]
    public void NearestHitComesFirstWhateverTheOrderOfCreation()
    {
        // The boxes are created out of order, so sorted results cannot come from the order of
        // creation.
        Collider far = Box(new(0f, 0f, 30f), Vector3.One), near = Box(new(0f, 0f, 10f), Vector3.One), middle = Box(new(0f, 0f, 20f), Vector3.One);
        Ray ray = new(Vector3.Zero, Axis.Forward);
        Assert.Equal([near, middle, far], Physics.RayCastAll(ray).Select(hit => hit.Collider));
        Assert.True(Physics.RayCast(ray, out RayHit first));
        Assert.Same(near, first.Collider);
        Assert.Equal(9.5f, first.Distance, 0.0001f);
        Assert.Equal(-Axis.Forward, first.Normal);
        // The buffer holds two of the three hits. It has to receive the two nearest in order, not
        // whichever are found first.
        Span<RayHit> two = new RayHit[2];
        Assert.Equal(2, Physics.RayCastAll(ray, two));
        Assert.Same(middle, two[1].Collider);
    }

    [Fact]
    public void LayersTriggersAndSwitchesDecideWhatARayMeets()
    {
        Collider box = Box(Vector3.Zero, Vector3.One);
        Ray ray = new(new(0f, 5f, 0f), Down);
        box.GameObject.Layer = Layers.Water;
        Assert.True(Physics.RayCast(ray, out _, 100f, Layers.Mask("Water")));
        Assert.False(Physics.RayCast(ray, out _, 100f, Layers.Mask("UI")));
        // A mask of 0 selects no layer; it does not stand for the default mask.
        Assert.False(Physics.RayCast(ray, out _, 100f, 0));
        // The default mask leaves this layer out, but a mask that names all layers still reaches
        // it.
        box.GameObject.Layer = Layers.IgnoreRaycast;
        Assert.False(Physics.RayCast(ray, out _));
        Assert.True(Physics.RayCast(ray, out _, 100f, Layers.All));

        box.GameObject.Layer = Layers.Default;
        box.IsTrigger = true;
        // Triggers are passed over unless the caller asks for them with hitTriggers.
        Assert.False(Physics.RayCast(ray, out _));
        Assert.True(Physics.RayCast(ray, out _, hitTriggers: true));
        box.IsTrigger = false;
        box.Enabled = false;
        Assert.False(Physics.RayCast(ray, out _));
        box.Enabled = true;
        box.GameObject.SetActive(false);
        Assert.False(Physics.RayCast(ray, out _));
    }

    [Fact]
    public void MovedTurnedAndScaledCollidersAreHitWhereTheyAreNow()
    {
        Collider box = Box(Vector3.Zero, Vector3.One);
        GameObject parent = new("parent");
        // Only the parent changes from here on, so the box has to follow a transform that is not
        // its own, with no frame in between.
        box.Transform.SetParent(parent.Transform);
        parent.Transform.Position = new(100f, 0f, 0f);
        parent.Transform.LocalScale = new(4f, 4f, 4f);
        Assert.True(Physics.RayCast(new(100f, 50f, 0f), Down, out RayHit hit));
        // The scale of 4 makes the unit box 4 high, which puts its top at 2.
        Assert.Equal(2f, hit.Point.Y, 0.001f);
        parent.Transform.EulerAngles = new(0f, 0f, 45f);
        Assert.True(Physics.RayCast(new(100f, 50f, 0f), Down, out hit));
        // Turned by 45 degrees, the box has an edge on top, at half its diagonal: 2 * sqrt(2),
        // about 2.83.
        Assert.Equal(2f * MathF.Sqrt(2f), hit.Point.Y, 0.01f);
        // Nothing may remain at the place where the box was created.
        Assert.False(Physics.RayCast(new(0f, 50f, 0f), Down, out _));
    }

    [Fact]
    public void RoundCollidersHaveTheirTrueOutline()
    {
        SphereCollider sphere = new GameObject("sphere").AddComponent<SphereCollider>();
        sphere.Radius = 2f;
        CapsuleCollider capsule = new GameObject("capsule").AddComponent<CapsuleCollider>();
        capsule.Transform.Position = new(10f, 0f, 0f);
        capsule.Height = 4f;
        Assert.True(Physics.RayCast(new(1f, 50_000f, 0f), Down, out RayHit hit));
        // One unit beside the center of a sphere of radius 2, the surface is at sqrt(4 - 1), about
        // 1.73. A box or a coarse mesh would give another height.
        Assert.Equal(MathF.Sqrt(3f), hit.Point.Y, 0.001f);
        Assert.True(Physics.RayCast(new(10f, 10f, 0f), Down, out hit));
        Assert.Equal(2f, hit.Point.Y, 0.001f);
        Assert.True(Physics.RayCast(new(20f, 1f, 0f), -Axis.Right, out hit));
        Assert.Equal(10.5f, hit.Point.X, 0.001f);
        Assert.Equal(Axis.Right, hit.Normal);
        // The upper cap is centered at y = 1.5, so the ray passes 0.4 above and 0.4 beside it,
        // which is 0.57 away and outside the radius of 0.5. The length of 15 ends the ray at x =
        // 5, before it could reach the sphere at the origin.
        Assert.False(Physics.RayCast(new(20f, 1.9f, 0.4f), -Axis.Right, out hit, 15f));
    }

    [Theory]
    [InlineData(0.5f, 300f)]
    [InlineData(3f, 300f)]
    [InlineData(0.5f, 100_000f)]
    public void BallComesToRestOnWhatIsBelowIt(float radius, float height)
    {
        // Float precision falls with distance, so the tolerance grows with the height: 0.1 for
        // 100,000 units.
        float rounding = height / 1e6f;
        Ground();
        Box(new(50f, 0f, 50f), new(10f, 6f, 10f));
        // The box reaches to x = 55 and up to y = 3. The third ray runs half a radius outside it,
        // so the ball's middle misses and its flank catches the edge at (55, 3, 50).
        Ray overGround = new(new(10f, height, 5f), Down), overBox = new(new(50f, height, 50f), Down), overEdge = new(new(55f + radius / 2f, height, 50f), Down);
        Assert.True(Physics.SphereCast(overBox, radius, out RayHit hit, height + 1000f));
        Assert.Equal(3f, hit.Point.Y, 0.002f);
        Assert.Equal(height - 3f - radius, hit.Distance, 0.002f + rounding);
        Assert.True(Physics.SphereCast(overEdge, radius, out hit, height + 1000f));
        Assert.Equal(new(55f, 3f, 50f), hit.Point, new NearVector(0.01f));
        Assert.True(Physics.SphereCast(overGround, radius, out hit, height + 1000f));
        // On a slope the ball touches beside its lowest point. Its center is then radius * sqrt(1
        // + 0.1 * 0.1) above the ground measured straight down, and the ground is at 1 where x =
        // 10.
        float slope = MathF.Sqrt(1.01f); // the ground rises by 0.1
        Assert.Equal(height - 1f - radius * slope, hit.Distance, 0.005f + rounding);
        Assert.False(Physics.SphereCast(new Ray(new(10f, -50f, 5f), Down), radius, out _, 1000f)); // from below
    }

    /// <summary>
    /// All 100 triangles share one place, or have no comparable place with NaN, so sorting by
    /// position cannot separate them. Building the mesh must still finish and keep its three
    /// vertices.
    /// </summary>
    [Theory, InlineData(0f), InlineData(float.NaN)]
    public void TrianglesThatAllLieInOnePlaceCanBeSorted(float position)
    {
        Vector3[] corners = [new(position), new(position), new(position)];
        int[] indices = [.. Enumerable.Range(0, 3 * 100).Select(index => index % 3)];
        Assert.Equal(3, new TriangleMesh(corners, indices, []).Vertices.Length);
    }

    [Fact]
    public void MeshHitTellsThePlaceOnItsTexture()
    {
        Mesh quad = new()
        {
            Vertices = [new(0f, 0f, 0f), new(0f, 0f, 2f), new(2f, 0f, 2f), new(2f, 0f, 0f)],
            TexCoords = [new(0f, 0f), new(0f, 1f), new(1f, 1f), new(1f, 0f)],
            Triangles = [0, 1, 2, 0, 2, 3],
        };
        MeshCollider collider = new GameObject("quad").AddComponent<MeshCollider>();
        collider.SharedMesh = quad;
        collider.Transform.Position = new(10f, 1f, 0f);
        Assert.True(collider.RayCast(new Ray(new(10.5f, 9f, 1.5f), Down), out RayHit hit, 20f));
        Assert.Equal(new Vector2(0.25f, 0.75f), hit.TextureCoordinate, new NearVector(0.0001f));
        // The quad is 8 below the start, out of reach for a length of 7.
        Assert.False(collider.RayCast(new Ray(new(10.5f, 9f, 1.5f), Down), out _, 7f));
        collider.Transform.LocalScale = new(-1f, 1f, 1f); // mirrored: still seen from above
        // With x mirrored, world x = 9.5 is local 0.5 again, hence the same texture place.
        // Mirroring also reverses the winding of the triangles, yet the normal must stay upward.
        Assert.True(collider.RayCast(new Ray(new(9.5f, 9f, 1.5f), Down), out hit));
        Assert.Equal(new Vector2(0.25f, 0.75f), hit.TextureCoordinate, new NearVector(0.0001f));
        Assert.Equal(Axis.Up, hit.Normal);
    }

    [Fact]
    public void TreeAnswersLikeALookAtEveryCollider()
    {
        // The fixed seed repeats the same scene in each run, so a failure can be reproduced.
        Random random = new(7);
        List<Collider> boxes = [];
        for (int i = 0; i < 300; i++)
            boxes.Add(Box(RandomPoint(random), Vector3.One * (1f + 5f * random.NextSingle())));
        for (int round = 0; round < 300; round++)
        {
            Collider moved = boxes[random.Next(boxes.Count)];
            moved.Transform.Position = RandomPoint(random);
            // About a third of these choices switch a box off, and a later choice may switch it on
            // again. Moves and switches happen right before the query, so a stale tree would show.
            boxes[random.Next(boxes.Count)].Enabled = random.Next(3) > 0;
            Ray ray = new(RandomPoint(random), RandomPoint(random));
            // Asks each box in turn for the nearest distance. The comparison below allows no
            // tolerance, so both ways must reach exactly the same float.
            float expected = boxes.Min(box => box.RayCast(ray, out RayHit hit) ? hit.Distance : float.MaxValue);
            float found = Physics.RayCast(ray, out RayHit nearest) ? nearest.Distance : float.MaxValue;
            Assert.Equal(expected, found);
        }
    }

    /// <summary>
    /// The outline is doubled and moved by 10, so a world point p is (p - 10) / 2 in local units:
    /// 11, 11 becomes 0.5, 0.5 inside the L, and 13, 13 becomes 1.5, 1.5 outside it.
    /// </summary>
    [Theory]
    [InlineData(11f, 11f, true)]
    [InlineData(13f, 13f, false)] // in the notch of the L
    [InlineData(10.5f, 13f, true)]
    [InlineData(1f, 1f, false)]
    public void PolygonOutlineStandsInTheWorld(float x, float y, bool isInside)
    {
        PolygonOutline area = new GameObject("area").AddComponent<PolygonOutline>();
        area.Points = [new(0f, 0f), new(2f, 0f), new(2f, 1f), new(1f, 1f), new(1f, 2f), new(0f, 2f)];
        area.Transform.Position = new(10f, 10f, 5f);
        area.Transform.LocalScale = new(2f, 2f, 1f);
        Assert.Equal(isInside, area.Contains(new(x, y)));
    }

    [Theory]
    [InlineData(0f, 1f)]
    [InlineData(1f, 0f)]
    public void ReversedSlantingRayFindsTheGround(float x, float z)
    {
        Ground();
        // Negating 0 gives -0, and dividing by it gives minus infinity instead of plus infinity,
        // which can upset a test that works with reciprocals.
        Vector3 direction = -new Vector3(x, 1f, z); // has a -0
        Assert.True(Physics.RayCast(new(15.5f, 10f, 15.5f), direction, out RayHit hit));
        Assert.Equal(hit.Point.X * 0.1f, hit.Point.Y, 0.001f);
    }

    [Fact]
    public void RaysAllocateNothing()
    {
        Ground();
        // These first casts do the work that is needed just once, so that the measured pair shows
        // the cost of a query alone.
        Physics.RayCast(new(5f, 100f, 5f), Down, out _);
        Physics.SphereCast(new Ray(new(5f, 100f, 5f), Down), 1f, out _);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Physics.RayCast(new(5f, 100f, 5f), Down, out _);
        Physics.SphereCast(new Ray(new(5f, 100f, 5f), Down), 1f, out _);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    /// <summary>20 by 20 units that rise by a tenth along x.</summary>
    private static TerrainCollider Ground()
    {
        const int Points = 21;
        // i % Points is the column, so height depends on x alone. The 21 points span 20 cells of
        // one unit, and the heights run from 0 to 2.
        float[] heights = [.. Enumerable.Range(0, Points * Points).Select(i => i % Points * 0.1f)];
        TerrainCollider ground = new GameObject("ground") { Layer = Layers.Water }.AddComponent<TerrainCollider>();
        ground.Heights = new(heights, Points, new(20f, 20f));
        return ground;
    }

    private static BoxCollider Box(Vector3 center, Vector3 size)
    {
        BoxCollider box = new GameObject("box").AddComponent<BoxCollider>();
        box.Transform.Position = center;
        box.Size = size;
        return box;
    }

    /// <summary>
    /// Each coordinate lies from -50 up to, but not including, 50. Used as a direction, the result
    /// is not normalized.
    /// </summary>
    private static Vector3 RandomPoint(Random random)
        => new(random.NextSingle() * 100f - 50f, random.NextSingle() * 100f - 50f, random.NextSingle() * 100f - 50f);
}
