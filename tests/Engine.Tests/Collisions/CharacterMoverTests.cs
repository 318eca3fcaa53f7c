/*
 * Checks where a CharacterMover ends up after walking against steps, walls, slopes and edges. The
 * constructor lays a wide floor with its top at height 0, each test adds boxes and a character,
 * and Walk then alternates world frames with SimpleMove calls. Expected positions follow from
 * speed times time, cut short by the faces of the boxes.
 */
using Engine.Collisions;

namespace Engine.Tests.Collisions;

public sealed class CharacterMoverTests : IDisposable
{
    /// <summary>
    /// The initializer runs before the constructor's body, so the world already exists when the
    /// floor is created.
    /// </summary>
    private readonly World _world = new();

    public CharacterMoverTests() => Box(new(0f, -0.5f, 0f), new(200f, 1f, 200f));

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData(0f, true)]   // nothing in the way
    [InlineData(0.25f, true)] // a step
    [InlineData(1f, false)]  // a wall
    public void StepsAreClimbedAndWallsAreNot(float height, bool passes)
    {
        // The box spans z from 4 to 8 with its base on the floor. A free walk covers 4 * 1.5 = 6
        // and ends on top of it, while a blocked one stops a radius before z = 4.
        if (height > 0f)
            Box(new(0f, height / 2f, 6f), new(4f, height, 4f));
        CharacterMover mover = Character(Vector3.Zero);
        Walk(mover, new(0f, 0f, 4f), 1.5f);
        Assert.Equal(passes ? 6f : 4f - mover.Radius, mover.Transform.Position.Z, 0.15f);
        Assert.Equal(passes ? height : 0f, mover.Transform.Position.Y, 0.03f);
        Assert.True(mover.IsGrounded);
    }

    [Fact]
    public void WallInTheWayIsSlidAlong()
    {
        Box(new(0f, 1f, 3f), new(40f, 3f, 1f));
        CharacterMover mover = Character(Vector3.Zero);
        Walk(mover, new(3f, 0f, 3f), 2f);
        // The wall's face is at z = 2.5. Only the motion into it is lost; the sideways part keeps
        // its full 3 * 2 = 6.
        Assert.Equal(6f, mover.Transform.Position.X, 0.3f);
        Assert.Equal(2.5f - mover.Radius, mover.Transform.Position.Z, 0.05f);
    }

    [Theory]
    [InlineData(30f, true)]
    [InlineData(65f, false)]
    public void OnlyGentleSlopesAreWalkedUp(float degrees, bool climbs)
    {
        BoxCollider ramp = Box(new(0f, 0f, 5f), new(20f, 0.2f, 12f));
        // A negative turn about x lifts the far end, so walking along +z leads uphill.
        ramp.Transform.EulerAngles = new(-degrees, 0f, 0f);
        CharacterMover mover = Character(new(0f, 0f, 0f));
        Walk(mover, new(0f, 0f, 5f), 1.6f);
        Assert.Equal(climbs, mover.Transform.Position.Y > 1f);
    }

    [Fact]
    public void CharacterFallsFromAnEdgeAndStaysOnGroundThatDescends()
    {
        Box(new(0f, 2f, 0f), new(4f, 4f, 4f));
        CharacterMover mover = Character(new(0f, 4f, 0f));
        // Gravity acts through SimpleMove, so a standing character needs a few calls as well
        // before it counts as grounded.
        Walk(mover, Vector3.Zero, 0.1f);
        Assert.True(mover.IsGrounded);
        Walk(mover, new(0f, 0f, 3f), 1f);
        Assert.False(mover.IsGrounded);
        // The edge is at z = 2, so after 3 units the character is in the air: below the top of 4,
        // but not yet down.
        Assert.InRange(mover.Transform.Position.Y, 0.1f, 3.9f);
        Walk(mover, new(0f, 0f, 3f), 1f);
        Assert.True(mover.IsGrounded);
        Assert.Equal(0f, mover.Transform.Position.Y, 0.03f);
    }

    [Theory]
    [InlineData(true, 1f)]
    [InlineData(false, 4f)]
    public void WallsOfLayersThatItIgnoresAreNoObstacle(bool collide, float reached)
    {
        Box(new(0f, -0.5f, 0f), new(50f, 1f, 50f));
        // The near face is at z = 1.5, which stops the character at about 1; without the obstacle
        // it covers 4.
        Box(new(0f, 1f, 2f), new(10f, 2f, 1f)).GameObject.Layer = Layers.Water;
        Physics.SetLayersCollide(Layers.Default, Layers.Water, collide);
        CharacterMover mover = Character(Vector3.Zero);
        Walk(mover, new(0f, 0f, 4f), 1f);
        Assert.Equal(reached, mover.Transform.Position.Z, 0.15f);
    }

    [Fact]
    public void TwoMovesInAFrameMoveTwice()
    {
        CharacterMover mover = Character(Vector3.Zero);
        Walk(mover, Vector3.Zero, 0.05f);
        Vector3 start = mover.Transform.Position;
        // No frame runs between the two calls, so both use the same frame time and each adds 2 *
        // 0.02 = 0.04 along its own axis. Height is left out of the comparison.
        mover.SimpleMove(new(0f, 7f, 2f));
        mover.SimpleMove(new(2f, 0f, 0f));
        Assert.Equal(new Vector3(0.04f, 0f, 0.04f), (mover.Transform.Position - start).Flat(), new NearVector(0.001f));
    }

    private void Walk(CharacterMover mover, Vector3 speed, float seconds)
    {
        // The margin of 0.001 keeps rounding in the summed time from adding a step: 1.5 seconds
        // are 75 steps. The frame comes first so that SimpleMove works with its frame time.
        for (float time = 0f; time < seconds - 0.001f; time += 0.02f)
        {
            _world.RunFrame(0.02f);
            mover.SimpleMove(speed);
        }
    }

    private static CharacterMover Character(Vector3 position)
    {
        GameObject character = new("character");
        character.Transform.Position = position;
        return character.AddComponent<CharacterMover>();
    }

    private static BoxCollider Box(Vector3 center, Vector3 size)
    {
        BoxCollider box = new GameObject("box").AddComponent<BoxCollider>();
        box.Transform.Position = center;
        box.Size = size;
        return box;
    }
}
