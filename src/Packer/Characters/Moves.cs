/*
 * Computes people's animation clips from formulas and key poses. All hands each movement's
 * function to Make, which calls it for evenly spaced times from 0 to 1, a share of the clip and
 * not seconds, and turns the poses into tracks. Idle, Walk and Run repeat without a seam; the
 * others blend key poses with Through. The order within a pose matters: first the hips, then Stand
 * or Step, which work out the legs from the hips, and last Trail, which overwrites scarf and hair.
 * No pose is kept from one call to the next.
 */
using System.Numerics;
using Engine.Animation;
using Engine.Maths;

namespace Packer.Characters;

/// <summary>What people do: each movement as a pose for every moment.</summary>
internal static class Moves
{
    private const int FramesPerSecond = 30;

    /// <summary>
    /// Feet are placed by their ankles, so standing on the ground means an ankle at this height,
    /// not at 0.
    /// </summary>
    private static readonly float Ankle = Skeleton.AnkleHeight;

    /// <summary>All movements by name. Walking covers 1.5 metres a second, running 4.6.</summary>
    public static IEnumerable<(string Name, AnimationClip Clip)> All()
    {
        yield return ("idle", Make(4f, WrapMode.Loop, Idle));
        // The speed follows from the stride in Walk: a foot on the ground covers 0.26 + 0.34 = 0.6
        // metres in 0.56 × 0.714 = 0.4 seconds. A new length needs a new stride, or the speed
        // changes.
        yield return ("walk01", Make(0.714f, WrapMode.Loop, Walk));
        // Likewise 0.2 + 0.38 = 0.58 metres in 0.225 × 0.56 = 0.126 seconds.
        yield return ("run01", Make(0.56f, WrapMode.Loop, Run));
        // Strike reaches Cut at 0.4 of 0.8 seconds, which is 0.32. The event has a time of its
        // own, so a new length or new keys move the blow but not the event.
        yield return ("attack01", Make(0.8f, WrapMode.Once, Strike, new ClipEvent { Time = 0.3f, Method = "Event_Common", Text = "strike" }));
        yield return ("hit", Make(0.45f, WrapMode.Once, Flinch));
        yield return ("hitfly", Make(1.2f, WrapMode.Once, FlyBack));
        yield return ("death", Make(1.3f, WrapMode.Once, Fall));
        yield return ("greet", Make(2.2f, WrapMode.Once, Wave));
    }

    /// <summary>
    /// Its pose at 0, where breath and sway are both zero, is also the first key of Flinch,
    /// FlyBack, Fall and Wave; a change here alters how those begin.
    /// </summary>
    private static Pose Idle(float time)
    {
        // Two breaths and one sway in a loop: whole numbers, so that the last frame equals the
        // first.
        float breath = MathF.Sin(time * MathF.Tau * 2f), sway = MathF.Sin(time * MathF.Tau);
        Pose pose = new() { HipsOffset = new(sway * 0.012f, -0.012f + breath * 0.003f, 0f) };
        pose.Turn(Bone.Hips, 0f, 4f, sway * 0.9f).Turn(Bone.Spine, 1.5f + breath * 0.8f, -1f, -sway * 1.2f).Turn(Bone.Chest, -1.5f + breath * 1.4f, -2f, -sway * 0.8f);
        pose.Turn(Bone.Neck, 1f - breath * 0.9f).Turn(Bone.Head, 1f - breath * 0.8f, MathF.Sin(time * MathF.Tau + 0.8f) * 6f, sway * 1.4f);
        pose.TurnBoth(Bone.UpperArmLeft, Bone.UpperArmRight, 3f + breath * 1.2f, 0f, 9f + breath * 1.2f).TurnBoth(Bone.ForearmLeft, Bone.ForearmRight, -14f - breath * 1.5f, -8f);
        pose.Turn(Bone.HandRight, 42f);
        // Comes after the hips, because PlaceFoot reads their offset and turn; hips moved later
        // would take the feet along.
        Stand(pose, 0.105f);
        return Trail(pose, time, 4f, 3f);
    }

    private static Pose Walk(float time)
    {
        (float sine, float cosine) = MathF.SinCos(time * MathF.Tau);
        // Lowest as a foot comes down, -0.073 at time 0, and highest as one leg passes the other,
        // -0.037 at 0.25. The doubled time gives one dip for each step.
        Pose pose = new() { HipsOffset = new(-sine * 0.012f, -0.055f - MathF.Cos(time * MathF.Tau * 2f) * 0.018f, 0f) };
        // Hips and shoulders turn against each other, and the turns about y cancel out up to the
        // head: -6 + 5 + 7 - 3 - 3 = 0, so the face keeps looking ahead.
        pose.Turn(Bone.Hips, 2f, -cosine * 6f, sine * 2.5f).Turn(Bone.Spine, 2.5f, cosine * 5f, -sine * 1.5f).Turn(Bone.Chest, 1f, cosine * 7f, -sine);
        pose.Turn(Bone.Neck, -1.5f, -cosine * 3f).Turn(Bone.Head, -2f, -cosine * 3f);
        Step(pose, time, front: 0.26f, back: 0.34f, standing: 0.56f, height: 0.09f, push: 26f);
        Swing(pose, cosine, 24f, elbow: 22f, spread: 8f);
        // Doubled, for one flutter with each step; a whole number still closes the loop.
        return Trail(pose, time * 2f, 13f, 5f);
    }

    private static Pose Run(float time)
    {
        (float sine, float cosine) = MathF.SinCos(time * MathF.Tau);
        // The right foot leaves the ground at 0.225 and the left one lands at 0.5, so the middle
        // of the flight is about 0.36; the second flight peaks half a loop later. A change of
        // standing below has to move this number too.
        float bounce = MathF.Cos((time - 0.36f) * MathF.Tau * 2f); // highest between two steps
        Pose pose = new() { HipsOffset = new(-sine * 0.01f, -0.047f + bounce * 0.032f, 0.02f) };
        pose.Turn(Bone.Hips, 9f, -cosine * 11f, sine * 3f).Turn(Bone.Spine, 6f, cosine * 9f, -sine * 2f).Turn(Bone.Chest, 5f, cosine * 13f, -sine);
        pose.Turn(Bone.Neck, -7f, -cosine * 5f).Turn(Bone.Head, -10f - bounce * 2f, -cosine * 6f);
        Step(pose, time, front: 0.2f, back: 0.38f, standing: 0.225f, height: 0.27f, push: 48f);
        Swing(pose, cosine, 46f, elbow: 78f, spread: 12f);
        return Trail(pose, time * 2f, 50f, 9f);
    }

    /// <summary>
    /// Between WindUp and Cut the turns about y of hips, spine and chest go from 74 degrees in all
    /// to -52, within 0.13 seconds. Ready at both ends lets one blow follow another without a jump.
    /// </summary>
    private static Pose Strike(float time) => Through(time,
    [
        (0f, Ready()),
        (0.24f, WindUp()),
        (0.4f, Cut()),
        (0.55f, Overshoot(Cut(), 4f)),
        (1f, Ready()),
    ]);

    private static Pose Flinch(float time)
    {
        Pose bent = new() { HipsOffset = new(0f, -0.05f, -0.05f) };
        // The hips lean back while spine and chest lean forward, so the body folds in the middle.
        bent.Turn(Bone.Hips, -10f, 12f).Turn(Bone.Spine, 14f, 8f).Turn(Bone.Chest, 18f, 10f).Turn(Bone.Neck, 8f).Turn(Bone.Head, 16f, -14f, 6f);
        bent.Turn(Bone.UpperArmLeft, -42f, 0f, -26f).Turn(Bone.ForearmLeft, -85f, 20f).Turn(Bone.UpperArmRight, -26f, 0f, 34f).Turn(Bone.ForearmRight, -70f, -20f);
        Stand(bent, 0.13f, ahead: 0.09f);
        // The same pose at two neighbouring keys holds it, here from 0.1 to 0.2 seconds. Trail
        // comes after Through because Turn replaces what a bone had, which here is the blended
        // scarf and hair of Idle.
        return Trail(Through(time, [(0f, Idle(0f)), (0.22f, bent), (0.45f, bent), (1f, Idle(0f))]), time, 10f, 30f);
    }

    private static Pose FlyBack(float time)
    {
        Pose thrown = new() { HipsOffset = new(0f, 0.35f, -0.15f) };
        thrown.Turn(Bone.Hips, -48f).Turn(Bone.Spine, 14f).Turn(Bone.Chest, 16f).Turn(Bone.Head, 22f);
        thrown.TurnBoth(Bone.UpperArmLeft, Bone.UpperArmRight, -78f, 0f, 38f).TurnBoth(Bone.ForearmLeft, Bone.ForearmRight, -24f);
        // Off the ground there is nothing to stand on, so the legs are turned directly; only the
        // crouch after landing uses Stand.
        thrown.TurnBoth(Bone.ThighLeft, Bone.ThighRight, -52f, 0f, 8f).TurnBoth(Bone.CalfLeft, Bone.CalfRight, 34f);
        Pose crouched = new() { HipsOffset = new(0f, -0.3f, -0.06f) };
        crouched.Turn(Bone.Hips, 24f).Turn(Bone.Spine, 18f).Turn(Bone.Chest, 12f).Turn(Bone.Head, -28f);
        crouched.TurnBoth(Bone.UpperArmLeft, Bone.UpperArmRight, -34f, 0f, 26f).TurnBoth(Bone.ForearmLeft, Bone.ForearmRight, -30f);
        Stand(crouched, 0.15f, ahead: 0.08f);
        return Trail(Through(time, [(0f, Idle(0f)), (0.12f, thrown), (0.5f, thrown), (0.66f, crouched), (0.76f, crouched), (1f, Idle(0f))]), time, 26f, 22f);
    }

    private static Pose Fall(float time)
    {
        Pose knees = new() { HipsOffset = new(0f, -0.36f, -0.02f) };
        knees.Turn(Bone.Hips, 4f).Turn(Bone.Spine, 16f, 0f, 4f).Turn(Bone.Chest, 18f).Turn(Bone.Neck, 14f).Turn(Bone.Head, 22f, 10f);
        knees.TurnBoth(Bone.UpperArmLeft, Bone.UpperArmRight, -6f, 0f, 10f).TurnBoth(Bone.ForearmLeft, Bone.ForearmRight, -10f);
        knees.TurnBoth(Bone.ThighLeft, Bone.ThighRight, -12f, 0f, 6f).TurnBoth(Bone.CalfLeft, Bone.CalfRight, 104f).TurnBoth(Bone.FootLeft, Bone.FootRight, 50f);
        Pose lying = new() { HipsOffset = new(0f, -0.665f, 0.22f) };
        lying.Turn(Bone.Hips, 86f, 0f, 4f).Turn(Bone.Spine, 2f).Turn(Bone.Chest, -3f).Turn(Bone.Head, -16f, 52f);
        lying.Turn(Bone.UpperArmLeft, -150f, 0f, -24f).Turn(Bone.ForearmLeft, -40f).Turn(Bone.UpperArmRight, -8f, 0f, 26f).Turn(Bone.ForearmRight, -16f);
        lying.Turn(Bone.ThighLeft, 2f, 0f, -8f).Turn(Bone.ThighRight, -20f, 0f, 14f).Turn(Bone.CalfLeft, 6f).Turn(Bone.CalfRight, 34f).TurnBoth(Bone.FootLeft, Bone.FootRight, 58f);
        // Ends in lying and not in Idle, so the last frame leaves the body on the ground. The
        // overshoot of -2 degrees between two equal keys is a small rebound.
        return Trail(Through(time, [(0f, Idle(0f)), (0.36f, knees), (0.48f, knees), (0.8f, lying), (0.85f, Overshoot(lying, -2f)), (1f, lying)]), time, 10f, 6f);
    }

    private static Pose Wave(float time)
    {
        // Makes 4.5 swings over the whole clip, but they show fully only from 0.2 to 0.8, while
        // Through holds the raised pose.
        float wave = MathF.Sin(time * MathF.Tau * 4.5f) * 20f;
        Pose raised = new() { HipsOffset = new(-0.012f, -0.012f, 0f) };
        raised.Turn(Bone.Hips, 0f, 4f, 1.5f).Turn(Bone.Spine, 0f, -3f, -2f).Turn(Bone.Chest, -3f, -5f, -3f).Turn(Bone.Head, 3f, 4f, 8f);
        // The left arm waves, as swords hang in the right hand. On this side a negative z lifts
        // the arm.
        raised.Turn(Bone.UpperArmLeft, 14f, 0f, -138f).Turn(Bone.ForearmLeft, -12f, 0f, -24f - wave).Turn(Bone.HandLeft, 0f, 0f, -wave * 0.6f);
        raised.Turn(Bone.UpperArmRight, 4f, 0f, 9f).Turn(Bone.ForearmRight, -16f, -8f).Turn(Bone.HandRight, 42f);
        Stand(raised, 0.105f);
        return Trail(Through(time, [(0f, Idle(0f)), (0.2f, raised), (0.8f, raised), (1f, Idle(0f))]), time, 5f, 5f);
    }

    private static Pose Ready()
    {
        Pose pose = new() { HipsOffset = new(0f, -0.07f, 0f) };
        pose.Turn(Bone.Hips, 4f, 24f).Turn(Bone.Spine, 5f, -4f).Turn(Bone.Chest, 4f, -6f).Turn(Bone.Head, -6f, -14f);
        pose.Turn(Bone.UpperArmRight, -34f, 0f, 18f).Turn(Bone.ForearmRight, -62f).Turn(Bone.UpperArmLeft, -16f, 0f, -22f).Turn(Bone.ForearmLeft, -52f, 14f);
        return Stand(pose, 0.12f, ahead: 0.16f);
    }

    private static Pose WindUp()
    {
        Pose pose = new() { HipsOffset = new(0.02f, -0.05f, -0.06f) };
        pose.Turn(Bone.Hips, -3f, 38f).Turn(Bone.Spine, -4f, 14f).Turn(Bone.Chest, -6f, 22f).Turn(Bone.Head, 4f, -58f);
        pose.Turn(Bone.UpperArmRight, -152f, 0f, 34f).Turn(Bone.ForearmRight, -74f).Turn(Bone.UpperArmLeft, -58f, 0f, -16f).Turn(Bone.ForearmLeft, -36f, 10f);
        return Stand(pose, 0.12f, ahead: 0.17f);
    }

    private static Pose Cut()
    {
        Pose pose = new() { HipsOffset = new(-0.01f, -0.13f, 0.1f) };
        pose.Turn(Bone.Hips, 14f, -16f).Turn(Bone.Spine, 12f, -14f).Turn(Bone.Chest, 10f, -22f).Turn(Bone.Head, -20f, 36f);
        pose.Turn(Bone.UpperArmRight, -52f, 0f, -22f).Turn(Bone.ForearmRight, -14f).Turn(Bone.UpperArmLeft, 34f, 0f, -36f).Turn(Bone.ForearmLeft, -44f);
        return Stand(pose, 0.12f, ahead: 0.24f);
    }

    /// <summary>Lets a pose go on a little in its own direction.</summary>
    private static Pose Overshoot(Pose pose, float degrees)
    {
        // Without it the caller's pose would change as well: Fall has the same lying pose in the
        // keys before and after, and the rebound would vanish.
        Pose further = Pose.Lerp(pose, pose, 1f); // a copy
        // Multiplied, because Turn would replace the turn that the bone already has.
        further[Bone.Chest] *= Rotations.FromEuler(degrees, 0f, 0f);
        further[Bone.UpperArmRight] *= Rotations.FromEuler(degrees, 0f, 0f);
        return further;
    }

    /// <summary>Puts both feet on the ground.</summary>
    /// <param name="pose">Its hips are in place.</param>
    /// <param name="apart">From the middle to each foot.</param>
    /// <param name="ahead">How far the left foot stands in front, and the right one behind.</param>
    private static Pose Stand(Pose pose, float apart, float ahead = 0.012f)
        => pose.PlaceFoot(false, new(-apart, Ankle, ahead), outward: 9f).PlaceFoot(true, new(apart, Ankle, -ahead), outward: 16f);

    /// <summary>Puts the feet of somebody who walks or runs on the spot.</summary>
    /// <param name="pose">Its hips are in place.</param>
    /// <param name="time">0 to 1; at 0 the right foot comes down in front.</param>
    /// <param name="front">How far in front the foot comes down. With the back it has to fit the legs, or the feet slide.</param>
    /// <param name="back">How far behind it leaves the ground.</param>
    /// <param name="standing">The share of the time that a foot is on the ground.</param>
    /// <param name="height">How high it is lifted.</param>
    /// <param name="push">How far the heel rises as it leaves the ground, in degrees.</param>
    private static void Step(Pose pose, float time, float front, float back, float standing, float height, float push)
    {
        foreach (bool isRight in (ReadOnlySpan<bool>)[true, false])
        {
            // The left foot is half a loop away from the right one. At 0 its phase is 0.5, which
            // in a walk is still on the ground (below 0.56) and in a run is in the air.
            float phase = Scalar.Repeat(time + (isRight ? 0f : 0.5f), 1f);
            float x = isRight ? 0.07f : -0.07f;
            if (phase < standing)
            {
                float stance = phase / standing;
                // The foot lands with its toes 16 degrees up and is flat by 0.2 of the stance;
                // from 0.55 on the heel rises until it reaches push. Outside these stretches the
                // arguments are negative, and SmoothStep has to hold them at 0.
                float heel = Scalar.SmoothStep((stance - 0.55f) / 0.45f) * push, toes = Scalar.SmoothStep(1f - stance / 0.2f) * -16f;
                // A rising heel takes the ankle with it: at the walk's 26 degrees by 0.12 × 0.44 =
                // 0.053.
                float lift = MathF.Sin(heel * Scalar.DegreesToRadians) * 0.12f;
                // Linear, since the ground passes below at an even speed; easing would make the
                // foot slide.
                pose.PlaceFoot(isRight, new(x, Ankle + lift, float.Lerp(front, -back, stance)), heel + toes);
            }
            else
            {
                float swing = (phase - standing) / (1f - standing), share = Scalar.SmoothStep(swing);
                // Takes over the ankle's height from the end of the stance and fades it out, so
                // that the foot does not drop as it leaves the ground.
                float start = MathF.Sin(push * Scalar.DegreesToRadians) * 0.12f * (1f - share);
                // Starts at push and ends at -16, the angles at which the stance ends and begins;
                // change them in both branches or the foot jerks.
                float pitch = float.Lerp(push, -16f, Scalar.SmoothStep(swing * 1.15f)) + MathF.Sin(swing * MathF.PI) * push * 0.4f;
                // The power puts the top of the arc early, at 0.42 of the swing, as 0.42 to the
                // power of 0.8 is 0.5.
                pose.PlaceFoot(isRight, new(x, Ankle + start + MathF.Sin(MathF.Pow(swing, 0.8f) * MathF.PI) * height, float.Lerp(-back, front, share)), pitch);
            }
        }
    }

    /// <summary>Swings the arms against the legs.</summary>
    private static void Swing(Pose pose, float forward, float angle, float elbow, float spread)
    {
        // At time 0 forward is 1 and the right foot is in front, so the right arm goes back: 24 -
        // 2 = 22 degrees in a walk, against -26 on the left. The elbow opens on the arm behind and
        // closes on the one in front.
        pose.Turn(Bone.UpperArmRight, forward * angle - 2f, 0f, spread).Turn(Bone.ForearmRight, -elbow + forward * angle * 0.35f, -12f);
        pose.Turn(Bone.HandRight, 30f + elbow); // a blade in the hand points forwards and down, away from the face
        pose.Turn(Bone.UpperArmLeft, -forward * angle - 2f, 0f, -spread).Turn(Bone.ForearmLeft, -elbow - forward * angle * 0.35f, 12f);
    }

    /// <summary>Lets scarf and hair fly behind.</summary>
    private static Pose Trail(Pose pose, float time, float lift, float flutter)
    {
        float wave = time * MathF.Tau;
        pose.Turn(Bone.ScarfUpper, lift + MathF.Sin(wave) * flutter, MathF.Sin(wave + 1f) * flutter * 0.6f);
        pose.Turn(Bone.ScarfLower, lift * 0.35f + MathF.Sin(wave - 1.1f) * flutter * 1.6f, MathF.Sin(wave) * flutter * 0.7f);
        return pose.Turn(Bone.Hair, lift * 0.5f + MathF.Sin(wave - 0.6f) * flutter * 0.8f);
    }

    /// <summary>
    /// Blends the two keys around a time. Needs at least two keys, in rising order and with no time
    /// twice, or the division below is by zero.
    /// </summary>
    private static Pose Through(float time, ReadOnlySpan<(float Time, Pose Pose)> keys)
    {
        int next = 1;
        // Stops at the last key at the latest. In Strike, 0.32 lies between 0.24 and 0.4, so the
        // share is 0.5: halfway from WindUp to Cut.
        while (next < keys.Length - 1 && keys[next].Time < time)
            next++;
        (float from, Pose start) = keys[next - 1];
        (float to, Pose end) = keys[next];
        // Eased for each pair of keys, so the movement comes to rest at every key.
        return Pose.Lerp(start, end, Scalar.SmoothStep((time - from) / (to - from)));
    }

    private static AnimationClip Make(float seconds, WrapMode wrapMode, Func<float, Pose> pose, params ClipEvent[] events)
    {
        int steps = (int)MathF.Round(seconds * FramesPerSecond);
        // One frame more than steps, to have both ends: 0.8 seconds give 24 steps and 25 frames.
        // Dividing by the rounded steps makes the last time exactly 1, even where the length is no
        // whole number of frames. A clip too short for one step would divide by zero.
        Pose[] frames = [.. Enumerable.Range(0, steps + 1).Select(step => pose((float)step / steps))];
        // Only the hips get a position, which is their place at rest plus the offset; the other
        // bones move by turning alone.
        List<ClipTrack> tracks =
        [
            new()
            {
                Path = Skeleton.PathOf(Bone.Hips),
                Member = "LocalPosition",
                Frames = [.. frames.Select(frame => (Skeleton.PositionOf(Bone.Hips) + frame.HipsOffset).AsVector4())],
            },
        ];
        // Counts through the bones by number, so their values have to run from 0 to Skeleton.Count
        // - 1 without gaps.
        for (Bone bone = 0; (int)bone < Skeleton.Count; bone++)
            tracks.Add(new() { Path = Skeleton.PathOf(bone), Member = "LocalRotation", Frames = [.. frames.Select(frame => frame[bone].AsVector4())] });
        return new() { Length = seconds, WrapMode = wrapMode, Tracks = tracks, Events = events };
    }
}
