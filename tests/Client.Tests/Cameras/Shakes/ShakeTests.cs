/*
 * Runs pushes, quakes, shakes, a device tilt and a change of the field of view on objects in a
 * small world. A test starts an effect, lets RunFrames pass a known time and then reads the local
 * position, rotation or field of view. Pushes, quakes and shakes are held to a common rule: when
 * they end, the transform is back where it was and the component has disabled itself. Several
 * tests therefore compare the time passed with the delay and length given to Play.
 */
using Client.Cameras;
using Client.Cameras.Shakes;
using Engine.Animation;
using Engine.Input;
using Engine.Rendering.Views;

namespace Client.Tests.Cameras.Shakes;

public sealed class ShakeTests : IDisposable
{
    private readonly World _world = new();
    private readonly GameObject _rig = new("rig");

    public void Dispose() => _world.Dispose();

    [Theory, InlineData(20), InlineData(60)]
    public void PushGoesItsWayAndComesBack(int framesPerSecond)
    {
        VXCameraPush push = _rig.AddComponent<VXCameraPush>();
        push.PlayCameraPush(holdTime: 0f, pushInTime: 0.04f, returnTime: 0.3f, pushInExponent: 1f, returnExponent: 1f, distance: 1f, lift: 0f);
        float furthest = 0f;
        for (int i = 0; i < framesPerSecond; i++)
        {
            _world.RunFrame(1f / framesPerSecond);
            furthest = MathF.Max(furthest, _rig.Transform.LocalPosition.Z);
        }
        // At 20 frames a second a frame lasts 0.05 s, longer than the push of 0.04 s, so the peak
        // falls between two frames and is never seen. The lower limit leaves room for that.
        Assert.InRange(furthest, 0.7f, 1f);
        Assert.Equal(Vector3.Zero, _rig.Transform.LocalPosition);
        Assert.False(push.Enabled);
    }

    [Fact]
    public void PushesAddUpToFourUnits()
    {
        VXCameraPush push = _rig.AddComponent<VXCameraPush>();
        for (int i = 0; i < 3; i++)
        {
            push.PlayCameraPush(1f, 0.1f, 1f, 1f, 1f, 3f, 0f);
            // After 0.2 s a push has reached its distance and is still held for its one second.
            // All three are thus held at the check, and 3 + 3 + 3 has to be cut to 4.
            RunFrames(10, 0.02f);
        }
        Assert.Equal(4f, _rig.Transform.LocalPosition.Z, 0.001f);
    }

    [Fact]
    public void TurnsOfAQuakeBuildOnEachOther()
    {
        const int quakes = 2000, frames = 20;
        VXCameraQuake quake = _rig.AddComponent<VXCameraQuake>();
        const float strength = 10f;
        float squares = 0f;
        for (int i = 0; i < quakes; i++)
        {
            // Only one axis has a weight, so the turns add up as plain numbers and the angle is
            // the size of their sum. The 9 s outlast the 0.4 s measured.
            quake.Play(0f, 9f, 0f, strength, 1f, 0f, 0f);
            RunFrames(frames, 0.02f);
            float angle = Rotations.Angle(Quaternion.Identity, _rig.Transform.LocalRotation) / strength;
            squares += angle * angle;
            quake.Stop();
        }
        // Independent turns between -1 and 1 have a mean square of 1/3, and sums of 20 have 20/3;
        // divided by the frames this is 1/3 again. If each frame replaced the turn instead of
        // adding to it, the result would be about 0.017.
        Assert.InRange(squares / quakes / frames, 0.2f, 0.4f); // a third, as of a single turn
    }

    [Fact]
    public void QuakesLeaveNoTilt()
    {
        Quaternion rest = _rig.Transform.LocalRotation = Rotations.FromEuler(10f, 20f, 0f);
        VXCameraQuake quake = _rig.AddComponent<VXCameraQuake>();
        quake.Play(0f, 0.3f, 0f, 30f, 1f, 1f, 1f); // strong: the view goes back to rest when a turn is tiny
        RunFrames(5, 0.02f);
        Assert.NotEqual(rest, _rig.Transform.LocalRotation);
        // Has to be ignored, as the first quake is still running and this one has no delay. If it
        // were taken, its 9 s would keep the quake enabled at the check below.
        quake.Play(0f, 9f, 0f, 3f, 1f, 1f, 1f); // too early
        quake.Play(0.25f, 0.1f, 0f, 3f, 1f, 1f, 1f); // takes the first one's place
        _rig.AddComponent<VXCameraPush>().PlayCameraPush(0f, 0.1f, 0.5f, 1f, 1f, 1f, 0f);
        // 0.8 s cover the second quake's 0.25 s delay and 0.1 s, as well as the push, which takes
        // 0.6 s in all.
        RunFrames(40, 0.02f);
        Assert.False(quake.Enabled);
        Assert.True(Rotations.Angle(rest, _rig.Transform.LocalRotation) < 0.1f);
    }

    [Fact]
    public void ClipThatAnotherShakeInterruptsLeavesNoTilt()
    {
        // The clip has a single frame and lasts 9 s, so it can't bring the rig back by itself; the
        // return to rest has to come from the second Play.
        AnimationClip nod = new()
        {
            Name = "nod",
            Length = 9f,
            Tracks = [new() { Member = nameof(Transform.LocalRotation), Frames = [new(1f, 0f, 0f, 0f)] }],
        };
        VXCameraShake shake = _rig.AddComponent<VXCameraShake>();
        shake.Play(0f, 9f, 0f, 1f, nod, speed: 1f);
        RunFrames(5, 0.02f);
        Assert.NotEqual(Quaternion.Identity, _rig.Transform.LocalRotation);
        shake.Play(0f, 0.1f, 0f, 0.5f, clip: null, speed: 1f);
        RunFrames(10, 0.02f);
        Assert.Equal((Quaternion.Identity, Vector3.Zero), (_rig.Transform.LocalRotation, _rig.Transform.LocalPosition));

        // The test never adds this component: the shake did so to play its clip, and the clip can
        // still be found in it by name.
        ClipPlayer player = _rig.GetComponent<ClipPlayer>()!;
        player.Play("nod"); // by somebody else
        // A shake without a clip has to stop whatever the player is playing, even if the shake
        // didn't start it.
        shake.Play(0f, 0.1f, 0f, 0.5f, clip: null, speed: 1f);
        Assert.False(player.IsPlaying);
    }

    [Fact]
    public void ShakeGoesBackToWhereItBegan()
    {
        Vector3 rest = _rig.Transform.LocalPosition = new(1f, 2f, 3f);
        VXCameraShake shake = _rig.AddComponent<VXCameraShake>();
        shake.Play(0.05f, 0.2f, 0f, 0.5f, clip: null, speed: 1f);
        // 0.04 s is still within the delay of 0.05 s. The next check is at 0.12 s, in the middle
        // of the shake, and the last at 0.52 s, long after its end at 0.25 s.
        RunFrames(2, 0.02f);
        Assert.Equal(rest, _rig.Transform.LocalPosition);
        RunFrames(4, 0.02f);
        Assert.InRange(Vector3.Distance(rest, _rig.Transform.LocalPosition), 0.0001f, 0.5f);
        RunFrames(20, 0.02f);
        Assert.Equal((rest, false), (_rig.Transform.LocalPosition, shake.Enabled));
    }

    [Fact]
    public void NothingShakesWhileTimeStandsStill()
    {
        // PlayCameraShake isn't told which camera to move, so CameraMgr has to find this one,
        // which bears the main tag.
        Transform camera = new GameObject("camera") { Tag = Camera.MainTag }.AddComponent<Camera>().Transform;
        Transform[] shaken = [_rig.Transform, _rig.Transform.AddChild("shaken"), camera];
        _rig.AddComponent<VXCameraQuake>().Play(0f, 9f, 0f, 3f, 1f, 1f, 1f);
        shaken[1].GameObject.AddComponent<VXCameraShake>().Play(0f, 9f, 0f, 0.5f, clip: null, speed: 1f);
        CameraMgr.Instance!.PlayCameraShake(9f, 0f, 0.5f);
        Matrix4x4[] before = Move();
        // Shows first that all three move from frame to frame; otherwise the equality under a time
        // scale of 0 would prove nothing.
        Assert.All(before.Zip(Move()), pair => Assert.NotEqual(pair.First, pair.Second));
        Clock.TimeScale = 0f;
        Assert.Equal(Move(), Move());

        // Runs one frame and copies the world matrices as values, so that two calls can be
        // compared.
        Matrix4x4[] Move()
        {
            RunFrames(1, 0.02f);
            return Array.ConvertAll(shaken, static moved => moved.LocalToWorld);
        }
    }

    [Fact]
    public void TurningTheDeviceTiltsTheTarget()
    {
        GameObject picture = new("picture");
        ShakeTarget tilt = _rig.AddComponent<ShakeTarget>();
        (tilt.tager, tilt.setUp) = (picture, new());
        RunFrames(1, 0.02f);
        UserInput.ShakeDevice();
        RunFrames(1, 0.02f);
        Assert.InRange(Rotations.Angle(Quaternion.Identity, picture.Transform.LocalRotation), 0.01f, 5f);
    }

    [Fact]
    public void FocusAtOnceDoesntBlockTheNext()
    {
        Camera camera = _rig.AddComponent<Camera>();
        VXCameraFocus.Begin(camera, 0f, 60f, 30f);
        // With no duration the last value applies at once, before any frame has run.
        Assert.Equal(30f, camera.FieldOfView);
        VXCameraFocus.Begin(camera, 0.1f, 50f, 40f);
        RunFrames(2, 0.05f);
        // Half way from 40 to 50 after two frames, so the second change really runs and isn't held
        // up by the first, which had no time to run down.
        Assert.Equal(45f, camera.FieldOfView, 0.01f);
        RunFrames(3, 0.05f);
        Assert.Equal(50f, camera.FieldOfView, 0.01f);
    }

    private void RunFrames(int count, float seconds)
    {
        for (int i = 0; i < count; i++)
            _world.RunFrame(seconds);
    }
}
