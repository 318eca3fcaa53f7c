/*
 * Checks that a cart on a curved track keeps its speed, faces along the track and halts at its
 * end. The track is built from child transforms, and the cart advances as frames run.
 */
using Engine.Rigs;

namespace Engine.Tests.Rigs;

public sealed class DollyCartTests : IDisposable
{
    private readonly World _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void CartRunsEvenlyAndStaysAtTheEnd()
    {
        DollyTrack track = new GameObject("track").AddComponent<DollyTrack>();
        // The gaps of 1, 19 and 4 are uneven, so a cart that took equal time for each would fail
        // the check of its steps.
        foreach (float x in (float[])[0f, 1f, 20f, 24f])
        {
            Transform point = new GameObject("point").Transform;
            point.SetParent(track.Transform);
            point.LocalPosition = new(x, 0f, 0f);
            point.LocalRotation = Rotations.Look(Axis.Right);
        }
        track.Transform.Position = new(0f, 5f, 0f);
        DollyCart cart = new GameObject("cart").AddComponent<DollyCart>();
        (cart.Track, cart.Speed) = (track, 4f);
        Assert.InRange(track.Length, 23.9f, 26f);

        Vector3 last = new(0f, 5f, 0f);
        for (int i = 0; i < 60; i++)
        {
            _world.RunFrame(0.1f);
            // Speed 4 over 0.1 s makes a step of 0.4, with some room for the curve.
            Assert.InRange(Vector3.Distance(last, cart.Transform.Position), 0.3f, 0.44f);
            Assert.True(VectorMath.Angle(Axis.Right, cart.Transform.Forward) < 0.1f);
            last = cart.Transform.Position;
        }
        Assert.False(cart.IsAtEnd);
        // Four more units are more than is left of a track at most 26 long.
        _world.RunFrame(1f);
        Assert.True(cart.IsAtEnd);
        Assert.Equal(new(24f, 5f, 0f), cart.Transform.Position);
    }
}
