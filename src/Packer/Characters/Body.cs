/*
 * Builds the mesh of a person from a look, with colours and bone weights at its vertices. Build
 * adds torso, limbs, head and scarf to one shared model, turns that into a mesh and then reworks
 * the normals of the head and the alpha of the colours. Each part first sets the model's Bones,
 * which gives a point its weights, and where needed Placement, which it puts back to identity
 * afterwards. Tube, Ribbon, Only and Between are the tools that the parts share.
 */
using System.Numerics;
using Engine.Maths;
using Engine.Rendering.Meshes;
using Packer.Models;

namespace Packer.Characters;

/// <summary>The skin, hair and clothes of a person.</summary>
internal sealed partial class Body(Look look)
{
    /// <summary>The middle of the head, and its half sizes.</summary>
    public static readonly Vector3 HeadCenter = new(0f, 1.385f, 0.012f);
    /// <summary>
    /// Used in three places that have to agree: the head's own shape, the search for its vertices
    /// in Build, and the patches that Face lays on it.
    /// </summary>
    public static readonly Vector3 HeadRadii = new(0.158f, 0.172f, 0.155f);

    private readonly ModelBuilder _model = new();

    public Mesh Build()
    {
        Torso();
        // -1 is the left side and 1 the right, which has positive X.
        foreach (float side in (ReadOnlySpan<float>)[-1f, 1f])
        {
            Arm(side);
            Leg(side);
        }
        Head();
        if (look.Scarf is { } scarf)
            Scarf(scarf);
        Mesh mesh = _model.ToMesh();

        // Edges suit cloth and hair, but not a face.
        Vector3[] normals = mesh.Normals.ToArray();
        for (int i = 0; i < normals.Length; i++)
        {
            // Divided by the half sizes, the points on the head's surface have length 1, which
            // picks them out from the rest of the mesh. Dividing once more gives the true normal
            // of an ellipsoid: a direction of (0.6, 0.8, 0) becomes about (0.63, 0.77, 0).
            Vector3 direction = (mesh.Vertices[i] - HeadCenter) / HeadRadii;
            if (MathF.Abs(direction.Length() - 1f) < 0.001f)
                normals[i] = (direction / HeadRadii).Normalized();
        }
        mesh.Normals = normals;

        // The alpha marks the cloth that may be dyed.
        Color32 tunic = look.Tunic;
        // The tunic's alpha is put in before comparing, so only red, green and blue count. The
        // match is exact and goes by colour alone: a shade that differs by one step gets 0, while
        // another garment of the very same colour gets 255.
        mesh.Colors = [.. mesh.Colors.ToArray().Select(color => color with { A = (byte)(color with { A = tunic.A } == tunic ? 255 : 0) })];
        return mesh;
    }

    private void Torso()
    {
        // The skirt of the tunic follows the legs more the lower it gets.
        _model.Bones = point =>
        {
            if (point.Y < 0.8f)
            {
                // Nothing at 0.8, where the next branch takes over with the hips alone, and at
                // most 0.9 from 0.6 down.
                float legs = Scalar.Clamp01((0.8f - point.Y) / 0.2f) * 0.9f;
                // Shares the pull between the legs over a width of 0.16. At height 0.7 and X 0.04,
                // legs is 0.45 and right 0.75, so the hips get 0.55, the right thigh 0.34 and the
                // left 0.11.
                float right = Scalar.Clamp01(point.X / 0.16f + 0.5f);
                return new(new(1f - legs, legs * right, legs * (1f - right), 0f), (byte)Bone.Hips, (byte)Bone.ThighRight, (byte)Bone.ThighLeft);
            }
            return point.Y < 0.92f ? Between(Bone.Hips, Bone.Spine, (point.Y - 0.8f) / 0.12f)
                : Between(Bone.Spine, Bone.Chest, (point.Y - 0.92f) / 0.1f);
        };
        Color shade = Color.Lerp(look.Tunic, Palette.Ink, 0.25f);
        // People are less deep than wide: the chest's radius of 0.163 reaches only 0.121 to the
        // front. The hem of the overlap, at 0.128 plus its lift, therefore lies just outside the
        // cloth.
        _model.Placement = Matrix4x4.CreateScale(1f, 1f, 0.74f);
        // Each ring has its radius, height and colour, from the inside of the skirt round its hem
        // and up to the collar. Two rings almost at one height, such as 0.6 and 0.602, keep the
        // change of colour sharp.
        _model.Lathe(
            [
                (0.17f, 0.575f, shade), (0.215f, 0.56f, look.Trim), (0.211f, 0.6f, look.Trim), (0.205f, 0.602f, look.Tunic), (0.165f, 0.74f, look.Tunic),
                (0.138f, 0.84f, look.Tunic), (0.146f, 0.845f, look.Sash), (0.143f, 0.905f, look.Sash), (0.134f, 0.91f, look.Tunic),
                (0.163f, 1.02f, look.Tunic), (0.168f, 1.09f, look.Tunic), (0.13f, 1.145f, look.Tunic), (0.075f, 1.17f, look.Trim), (0.06f, 1.175f, look.Trim),
            ],
            sides: 12, turn: 0.5f);

        // The hem of the overlap, from the right shoulder to the left hip, and the knot of the sash.
        _model.Placement = Matrix4x4.Identity;
        Vector3 from = new(0.075f, 1.145f, 0.078f), middle = new(0.02f, 1.02f, 0.128f), to = new(-0.06f, 0.905f, 0.1f), width = new(-0.026f, -0.006f, 0f), lift = new(0f, 0f, 0.004f);
        _model.Quad(from + lift, from + lift - width, middle + lift - width, middle + lift, look.Trim);
        _model.Quad(middle + lift, middle + lift - width, to + lift - width, to + lift, look.Trim);
        Color knot = Color.Lerp(look.Sash, Palette.Lantern, 0.35f);
        _model.Blob(new(0.055f, 0.875f, 0.108f), new(0.03f, 0.026f, 0.02f), 0.05f, 3, look.Sash, knot, rows: 2);
        // The hanging ends of the sash follow the right thigh only in part: the longer one, which
        // ends at 0.72, by 0.28.
        _model.Bones = point => Between(Bone.Hips, Bone.ThighRight, Scalar.Clamp01((0.86f - point.Y) / 0.3f) * 0.6f);
        Ribbon(new(0.05f, 0.87f, 0.118f), new(0.055f, 0.72f, 0.145f), 0.036f, look.Sash, knot);
        Ribbon(new(0.07f, 0.87f, 0.108f), new(0.1f, 0.765f, 0.128f), 0.03f, knot, look.Sash);
    }

    private void Arm(float side)
    {
        (Bone upper, Bone lower, Bone hand) = side > 0f
            ? (Bone.UpperArmRight, Bone.ForearmRight, Bone.HandRight)
            : (Bone.UpperArmLeft, Bone.ForearmLeft, Bone.HandLeft);
        Vector3 shoulder = Skeleton.PositionOf(upper), elbow = Skeleton.PositionOf(lower), wrist = Skeleton.PositionOf(hand);
        // Height alone picks the bone, which works because the arm hangs down in this pose. Round
        // the elbow the weight changes over 0.06, with half for each bone at the joint itself.
        _model.Bones = point => point.Y > elbow.Y + 0.03f ? Only(upper)
            : point.Y > elbow.Y - 0.03f ? Between(lower, upper, (point.Y - elbow.Y + 0.03f) / 0.06f)
            : point.Y > wrist.Y - 0.012f ? Only(lower) : Only(hand);
        Color shade = Color.Lerp(look.Tunic, Palette.Ink, 0.2f);
        Tube(shoulder + new Vector3(side * -0.012f, 0.045f, 0f), elbow,
            [(0f, 0f, look.Tunic), (0.045f, 0.02f, look.Tunic), (0.066f, 0.17f, look.Tunic), (0.057f, 0.6f, look.Tunic), (0.052f, 1.05f, look.Tunic)]);
        // Shares may leave the range from 0 to 1: this sleeve starts above the elbow and the upper
        // one ends below it, so no gap shows. The two rings at 0.62 close the wide cuff inwards to
        // the arm.
        Tube(elbow, wrist,
        [
            (0.05f, -0.08f, look.Tunic), (0.0535f, 0f, look.Tunic), (0.062f, 0.5f, look.Tunic), (0.066f, 0.53f, look.Trim), (0.066f, 0.62f, look.Trim), (0.05f, 0.62f, shade),
            (0.034f, 0.64f, look.Skin), (0.031f, 0.98f, look.Skin), (0.03f, 1f, look.Skin),
        ]);
        Vector3 palm = wrist + new Vector3(side * 0.004f, -0.045f, 0.004f);
        // The palm reaches 0.005 above the wrist, where the rule by height would give it to the
        // forearm.
        _model.Bones = _ => Only(hand);
        _model.Blob(palm, new(0.031f, 0.05f, 0.037f), 0.03f, 5, look.Skin, Darker(look.Skin), rows: 4);
        _model.Blob(palm + new Vector3(side * -0.018f, 0.008f, 0.032f), new(0.013f, 0.026f, 0.013f), 0f, 6, look.Skin, Darker(look.Skin), rows: 2);
    }

    private void Leg(float side)
    {
        (Bone thigh, Bone calf, Bone foot) = side > 0f ? (Bone.ThighRight, Bone.CalfRight, Bone.FootRight) : (Bone.ThighLeft, Bone.CalfLeft, Bone.FootLeft);
        Vector3 hip = Skeleton.PositionOf(thigh), knee = Skeleton.PositionOf(calf), ankle = Skeleton.PositionOf(foot);
        _model.Bones = point => point.Y > knee.Y + 0.04f ? Only(thigh)
            : point.Y > knee.Y - 0.04f ? Between(calf, thigh, (point.Y - knee.Y + 0.04f) / 0.08f) : Only(calf);
        Color boot = look.Boots, cuff = Color.Lerp(boot, Palette.Wood, 0.6f);
        Tube(hip + Axis.Up * 0.03f, knee, [(0.062f, 0f, look.Trousers), (0.074f, 0.25f, look.Trousers), (0.072f, 0.75f, look.Trousers), (0.066f, 1.05f, look.Trousers)]);
        // The cuff starts at 0.33, a little above the end of the trousers at 0.34, and so overlaps
        // them.
        Tube(knee, ankle,
        [
            (0.063f, -0.06f, look.Trousers), (0.068f, 0f, look.Trousers), (0.074f, 0.22f, look.Trousers), (0.06f, 0.34f, look.Trousers), (0.07f, 0.33f, cuff), (0.068f, 0.44f, cuff),
            (0.058f, 0.45f, boot), (0.05f, 0.75f, boot), (0.053f, 1.04f, boot),
        ]);
        _model.Bones = _ => Only(foot);
        // Scaling comes first, so it doesn't touch the shift. A radius of 0.074 becomes about
        // 0.058 across and 0.107 along the foot, and the sole stays at height 0 whatever the
        // ankle's height.
        _model.Placement = Matrix4x4.CreateScale(0.78f, 1f, 1.45f) * Matrix4x4.CreateTranslation(ankle.X + side * 0.004f, 0f, 0.04f);
        Color sole = Color.Lerp(boot, Palette.Ink, 0.45f);
        _model.Lathe([(0f, 0f, sole), (0.07f, 0f, sole), (0.074f, 0.022f, sole), (0.071f, 0.024f, boot), (0.062f, 0.062f, boot), (0.036f, 0.098f, boot), (0f, 0.105f, boot)], sides: 8, turn: 0.5f);
        _model.Placement = Matrix4x4.Identity;
    }

    /// <summary>Round the neck, with an end that flies behind.</summary>
    private void Scarf(Color color)
    {
        Color shade = Darker(color);
        _model.Bones = _ => Only(Bone.Chest);
        _model.Placement = Matrix4x4.CreateScale(1f, 1f, 0.86f) * Matrix4x4.CreateRotationX(0.12f) * Matrix4x4.CreateTranslation(0f, 1.16f, 0.004f);
        _model.Lathe([(0.07f, -0.035f, shade), (0.118f, -0.022f, shade), (0.124f, 0.012f, color), (0.098f, 0.05f, color), (0.062f, 0.052f, shade)], sides: 10);
        _model.Placement = Matrix4x4.Identity;
        Vector3 start = Skeleton.PositionOf(Bone.ScarfUpper), middle = Skeleton.PositionOf(Bone.ScarfLower), end = middle + new Vector3(-0.012f, -0.2f, -0.035f);
        // The weight passes from the upper to the lower bone within 0.05 of the middle joint. The
        // strips below meet at that joint, so the cloth can bend there.
        _model.Bones = point => point.Y > start.Y - 0.03f ? Only(Bone.ScarfUpper)
            : Between(Bone.ScarfLower, Bone.ScarfUpper, (point.Y - middle.Y + 0.05f) / 0.1f);
        Vector3 half = (start + middle) / 2f;
        Ribbon(start, half, 0.1f, color, color);
        Ribbon(half, middle, 0.112f, color, color);
        Ribbon(middle, (middle + end) / 2f, 0.116f, color, shade);
        Ribbon((middle + end) / 2f, end, 0.12f, shade, Palette.Gold);
    }

    /// <summary>Round bands along a line; each with its radius, its place from 0 to 1, and its colour.</summary>
    private void Tube(Vector3 from, Vector3 to, ReadOnlySpan<(float Radius, float Share, Color Color)> bands)
    {
        Vector3 offset = to - from;
        float length = offset.Length();
        var profile = new (float, float, Color)[bands.Length];
        // Filled from the back, since later bands lie lower and the profile runs upwards like the
        // others here. Bands at 0 and 1 become heights -length and 0, in that order.
        for (int i = 0; i < bands.Length; i++)
            profile[^(i + 1)] = (bands[i].Radius, -bands[i].Share * length, bands[i].Color);
        // Turns local down into the direction of the line, so height 0 lands on from and -length
        // on to. The two points must differ, or there is no direction.
        _model.Placement = Matrix4x4.CreateFromQuaternion(Rotations.FromTo(-Axis.Up, offset)) * Matrix4x4.CreateTranslation(from);
        _model.Lathe(profile, sides: 8);
        _model.Placement = Matrix4x4.Identity;
    }

    /// <summary>A strip of cloth, seen from both sides.</summary>
    private void Ribbon(Vector3 from, Vector3 to, float width, Color top, Color bottom)
    {
        // The width runs along X whatever the direction, so a strip that itself runs along X would
        // have no area.
        Vector3 half = new(width / 2f, 0f, 0f);
        _model.Triangle(from - half, from + half, to + half, top, top, bottom).Triangle(from - half, to + half, to - half, top, bottom, bottom);
        Color innerTop = Darker(top), innerBottom = Darker(bottom);
        // The same strip with its corners the other way round, darker to tell the inside from the
        // outside.
        _model.Triangle(from + half, from - half, to - half, innerTop, innerTop, innerBottom).Triangle(from + half, to - half, to + half, innerTop, innerBottom, innerBottom);
    }

    private static Color Darker(Color color) => Color.Lerp(color, Palette.Rose, 0.16f) * new Color(0.9f, 0.88f, 0.9f);

    private static BoneWeight Only(Bone bone) => new(new(1f, 0f, 0f, 0f), (byte)bone);

    private static BoneWeight Between(Bone from, Bone to, float share)
    {
        // Callers pass plain height ratios and rely on this limit: below 0 all the weight stays
        // with the first bone, above 1 it goes to the second, and the sum remains 1.
        float part = Scalar.Clamp01(share);
        return new(new(1f - part, part, 0f, 0f), (byte)from, (byte)to);
    }
}
