/*
 * Builds the head of a person: neck, skull and ears, then hair, hat and beard as the look asks.
 * Head runs the steps and adds each piece to the model that the whole body shares. The model's
 * Bones and Placement stay in force for what is added next, so the order of the steps decides
 * which bone moves a piece. Locks of hair go through Spike, which turns their faces outward by
 * itself.
 */
using System.Numerics;
using Engine.Maths;

namespace Packer.Characters;

internal sealed partial class Body
{
    private Color HairTop => Color.Lerp(look.Hair, Palette.Sky, 0.16f);

    /// <summary>
    /// Falls back to the sash, so ribbons have a colour even when the look has no scarf.
    /// </summary>
    private Color Ribbons => look.Scarf ?? look.Sash;

    private void Head()
    {
        // The weight passes from neck to head between the heights 1.18 and 1.23; at 1.205 each
        // bone has half.
        _model.Bones = point => Between(Bone.Neck, Bone.Head, (point.Y - 1.18f) / 0.05f);
        Tube(new(0f, 1.14f, 0f), new(0f, 1.27f, 0.008f), [(0.05f, 0f, look.Skin), (0.046f, 1f, look.Skin)]);
        _model.Bones = _ => Only(Bone.Head);
        // Keep this on HeadCenter and HeadRadii: Build finds the head's vertices by that
        // ellipsoid, and the patches for eyes and mouth lie on it.
        _model.Blob(HeadCenter, HeadRadii, 0f, 0, look.Skin, Color.Lerp(look.Skin, Palette.Blossom, 0.3f), rows: 8);
        foreach (float side in (ReadOnlySpan<float>)[-1f, 1f])
            _model.Blob(HeadCenter + new Vector3(side * 0.157f, -0.02f, -0.005f), new(0.018f, 0.034f, 0.024f), 0f, 1, look.Skin, Darker(look.Skin), rows: 2);
        Cap();
        if (look.HasHat)
            Hat();
        else
            Fringe();
        // A hat leaves out tail and buns, but long hair hangs down below it and stays. Short hair
        // needs no case, as cap and fringe are all of it.
        switch (look.HairKind)
        {
            case HairKind.Tail when !look.HasHat:
                Tail();
                break;
            case HairKind.Buns when !look.HasHat:
                Buns();
                break;
            case HairKind.Long:
                LongHair();
                break;
        }
        if (look.HasBeard)
            Beard();
    }

    /// <summary>The hair close to the head, tipped back off the face.</summary>
    private void Cap()
    {
        Color top = HairTop, low = look.Hair;
        // Turned first, then moved. The turn of 0.62 radians lifts the front rim to about 0.085
        // above the middle of the head and lowers the back rim to about 0.115 below it, which
        // leaves the face open.
        _model.Placement = Matrix4x4.CreateRotationX(-0.62f) * Matrix4x4.CreateTranslation(HeadCenter + new Vector3(0f, 0.022f, -0.022f));
        _model.Lathe(
            [(0.172f, -0.045f, low), (0.183f, -0.02f, low), (0.182f, 0.045f, low), (0.155f, 0.115f, top), (0.095f, 0.165f, top), (0f, 0.182f, top)],
            sides: 12);
        _model.Placement = Matrix4x4.Identity;
    }

    /// <summary>Locks over the forehead and before the ears.</summary>
    private void Fringe()
    {
        // Angles are in degrees round the head, 0 at the middle of the forehead and positive
        // towards the right side. Length is the drop from the root, and lean moves the tip
        // sideways. The locks of long hair lean away from the middle, which makes a parting.
        ReadOnlySpan<(float Angle, float Length, float Lean)> locks = look.HairKind switch
        {
            HairKind.Buns => [(-76f, 0.17f, 0f), (-52f, 0.08f, 0.008f), (-31f, 0.078f, 0.006f), (-10f, 0.076f, 0.003f), (11f, 0.076f, -0.003f),
                (32f, 0.078f, -0.006f), (53f, 0.08f, -0.008f), (76f, 0.17f, 0f)],
            HairKind.Long => [(-78f, 0.2f, -0.01f), (-58f, 0.13f, -0.02f), (-34f, 0.085f, -0.045f), (-12f, 0.045f, -0.05f), (12f, 0.045f, 0.05f),
                (34f, 0.085f, 0.045f), (58f, 0.13f, 0.02f), (78f, 0.2f, 0.01f)],
            HairKind.Short => [(-80f, 0.09f, 0f), (-48f, 0.05f, 0.02f), (-24f, 0.045f, 0.028f), (2f, 0.04f, 0.03f), (28f, 0.045f, 0.03f), (54f, 0.05f, 0.02f), (80f, 0.09f, 0f)],
            _ => [(-74f, 0.15f, 0.012f), (-50f, 0.095f, 0.03f), (-27f, 0.088f, 0.034f), (-5f, 0.07f, 0.03f), (17f, 0.092f, -0.03f), (42f, 0.1f, -0.028f), (74f, 0.15f, -0.012f)],
        };
        foreach ((float angle, float length, float lean) in locks)
        {
            (float sine, float cosine) = MathF.SinCos(angle * Scalar.DegreesToRadians);
            Vector3 root = HeadCenter + new Vector3(sine * 0.15f, 0.125f, cosine * 0.128f);
            // Tips run on a ring of 0.17 by 0.172, wider than the head's 0.158 by 0.155, so the
            // locks hang in front of the skin. A length of 0.2 ends 0.075 below the middle of the
            // head.
            Vector3 tip = HeadCenter + new Vector3(sine * 0.17f + lean, 0.125f - length, cosine * 0.172f);
            Vector3 across = new Vector3(cosine, 0f, -sine) * 0.046f, outward = new Vector3(sine, 0.25f, cosine) * 0.024f;
            Spike(root, across, outward, tip, HairTop, look.Hair);
        }
    }

    /// <summary>Tied up at the back, with a ribbon; this part swings.</summary>
    private void Tail()
    {
        // This stays set when the method returns, so whatever follows on the head has to choose
        // its bone again.
        _model.Bones = _ => Only(Bone.Hair);
        Vector3 knot = Skeleton.PositionOf(Bone.Hair) + new Vector3(0f, 0.028f, -0.018f);
        _model.Blob(knot, new(0.034f, 0.03f, 0.034f), 0f, 2, Ribbons, Darker(Ribbons), rows: 2);
        _model.Blob(knot + new Vector3(0f, 0.035f, -0.034f), new(0.058f, 0.052f, 0.056f), 0.06f, 4, HairTop, look.Hair, rows: 4);
        Spike(knot + new Vector3(0f, 0.03f, -0.062f), new(0.042f, 0f, 0f), new(0f, 0.03f, -0.018f), knot + new Vector3(0.01f, -0.165f, -0.115f), HairTop, look.Hair);
    }

    private void Buns()
    {
        foreach (float side in (ReadOnlySpan<float>)[-1f, 1f])
        {
            Vector3 knot = HeadCenter + new Vector3(side * 0.125f, 0.135f, -0.035f), offset = new(side * 0.03f, 0.026f, -0.006f);
            _model.Blob(knot, new(0.04f, 0.036f, 0.04f), 0f, 2, Ribbons, Darker(Ribbons), rows: 2);
            _model.Blob(knot + offset, new(0.058f, 0.055f, 0.056f), 0.05f, 4, HairTop, look.Hair, rows: 4);
        }
    }

    /// <summary>Over the neck and down the back; the lower part swings.</summary>
    private void LongHair()
    {
        // Hair above 1.34 keeps to the head and below 1.14 it swings fully; the ribbon at 1.235
        // takes about half of each.
        _model.Bones = point => Between(Bone.Head, Bone.Hair, (1.34f - point.Y) / 0.2f);
        for (int i = -3; i <= 3; i++)
        {
            (float sine, float cosine) = MathF.SinCos(i * 27f * Scalar.DegreesToRadians);
            Vector3 outward = new(sine, 0f, -cosine);
            Vector3 root = HeadCenter + new Vector3(0f, 0f, -0.01f) + outward * 0.145f;
            // The square of i rounds the lower edge: the middle lock ends at 1.04, the outer ones
            // at 1.148.
            Vector3 tip = new(sine * 0.13f, 1.04f + i * i * 0.012f, -0.1f - cosine * 0.085f);
            Spike(root, new Vector3(cosine, 0f, sine) * 0.052f, outward * 0.035f + new Vector3(0f, 0.03f, 0f), tip, HairTop, look.Hair);
        }
        _model.Blob(new(0f, 1.235f, -0.135f), new(0.036f, 0.02f, 0.03f), 0f, 2, Ribbons, Darker(Ribbons), rows: 2);
    }

    private void Beard()
    {
        // Tail or LongHair may have left the hair bone in force, and a beard must not swing with
        // it.
        _model.Bones = _ => Only(Bone.Head);
        for (int i = -3; i <= 3; i++)
        {
            (float sine, float cosine) = MathF.SinCos(i * 24f * Scalar.DegreesToRadians);
            Vector3 root = HeadCenter + new Vector3(sine * 0.118f, -0.118f + i * i * 0.009f, cosine * 0.108f);
            Vector3 tip = HeadCenter + new Vector3(sine * 0.075f, -0.26f + i * i * 0.017f, cosine * 0.05f + 0.09f);
            Spike(root, new Vector3(cosine, 0f, -sine) * 0.05f, new Vector3(sine, 0.2f, cosine) * 0.03f, tip, HairTop, look.Hair);
        }
        foreach (float side in (ReadOnlySpan<float>)[-1f, 1f])
        {
            // The moustache starts just above the patch of the mouth, whose upper edge is at
            // -0.054.
            Vector3 root = HeadCenter + new Vector3(side * 0.012f, -0.05f, 0.15f);
            Spike(root, new(0f, 0.013f, 0f), new(0f, 0f, 0.014f), root + new Vector3(side * 0.062f, -0.045f, -0.016f), HairTop, look.Hair);
        }
    }

    private void Hat()
    {
        Color straw = Palette.Sand, edge = Color.Lerp(Palette.Sand, Palette.Wood, 0.45f);
        _model.Placement = Matrix4x4.CreateRotationX(-0.12f) * Matrix4x4.CreateTranslation(HeadCenter + new Vector3(0f, 0.06f, -0.012f));
        _model.Lathe(
            [
                (0.165f, 0.03f, edge), (0.32f, 0.005f, edge), (0.335f, 0.012f, edge), (0.33f, 0.022f, straw), (0.22f, 0.088f, straw),
                (0.212f, 0.096f, edge), (0.19f, 0.108f, straw), (0.08f, 0.2f, straw), (0f, 0.235f, edge),
            ],
            sides: 14);
        _model.Placement = Matrix4x4.Identity;
    }

    /// <summary>A lock of hair: three-sided, running out into a tip.</summary>
    private void Spike(Vector3 root, Vector3 across, Vector3 outward, Vector3 tip, Color top, Color bottom)
    {
        Vector3 left = root - across, right = root + across, ridge = root + outward;
        Face(left, ridge, tip);
        Face(ridge, right, tip);
        Face(right, left, tip);
        Face(left, right, ridge);

        void Face(Vector3 a, Vector3 b, Vector3 c)
        {
            Vector3 middle = (left + right + ridge + tip) / 4f;
            // The middle of the four corners lies inside the lock, so a face whose cross product
            // points towards it is wound the wrong way and swaps two corners. The two halves of
            // the moustache need this: they share across and outward but have mirrored tips, so
            // one fixed order would turn one of them inside out.
            bool looksOut = Vector3.Dot(Vector3.Cross(b - a, c - a), (a + b + c) / 3f - middle) >= 0f;
            (b, c) = looksOut ? (b, c) : (c, b);
            // Corners are passed on unchanged, so comparing them exactly with the tip is enough to
            // find it.
            Color Shade(Vector3 corner) => corner == tip ? bottom : top;
            _model.Triangle(a, b, c, Shade(a), Shade(b), Shade(c));
        }
    }
}
