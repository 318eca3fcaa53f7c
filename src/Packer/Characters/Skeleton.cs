using System.Numerics;
using Packer.Models;
using SharpGLTF.Schema2;

namespace Packer.Characters;

/// <summary>How people stand at rest: upright, arms hanging, looking along z, the right hand at positive x.</summary>
internal static class Skeleton
{
    public const string RootName = "rootbone";

    public const float ThighLength = 0.335f;
    public const float CalfLength = 0.315f;

    private static readonly (Bone Bone, Bone? Parent, string Name, Vector3 Position)[] Bones =
    [
        (Bone.Hips, null, "hips", new(0f, 0.78f, 0f)),
        (Bone.Spine, Bone.Hips, "spine", new(0f, 0.86f, 0f)),
        (Bone.Chest, Bone.Spine, "chest", new(0f, 0.98f, 0f)),
        (Bone.Neck, Bone.Chest, "neck", new(0f, 1.16f, 0f)),
        (Bone.Head, Bone.Neck, "head", new(0f, 1.22f, 0.01f)),
        (Bone.UpperArmLeft, Bone.Chest, "upperarm_l", new(-0.165f, 1.1f, 0f)),
        (Bone.ForearmLeft, Bone.UpperArmLeft, "forearm_l", new(-0.185f, 0.88f, 0f)),
        (Bone.HandLeft, Bone.ForearmLeft, "hand_l", new(-0.195f, 0.68f, 0f)),
        (Bone.UpperArmRight, Bone.Chest, "upperarm_r", new(0.165f, 1.1f, 0f)),
        (Bone.ForearmRight, Bone.UpperArmRight, "forearm_r", new(0.185f, 0.88f, 0f)),
        (Bone.HandRight, Bone.ForearmRight, "hand_r", new(0.195f, 0.68f, 0f)),
        (Bone.ThighLeft, Bone.Hips, "thigh_l", new(-0.085f, 0.73f, 0f)),
        (Bone.CalfLeft, Bone.ThighLeft, "calf_l", new(-0.085f, 0.73f - ThighLength, 0f)),
        (Bone.FootLeft, Bone.CalfLeft, "foot_l", new(-0.085f, 0.73f - ThighLength - CalfLength, 0f)),
        (Bone.ThighRight, Bone.Hips, "thigh_r", new(0.085f, 0.73f, 0f)),
        (Bone.CalfRight, Bone.ThighRight, "calf_r", new(0.085f, 0.73f - ThighLength, 0f)),
        (Bone.FootRight, Bone.CalfRight, "foot_r", new(0.085f, 0.73f - ThighLength - CalfLength, 0f)),
        (Bone.ScarfUpper, Bone.Chest, "scarf1", new(-0.05f, 1.15f, -0.1f)),
        (Bone.ScarfLower, Bone.ScarfUpper, "scarf2", new(-0.05f, 0.97f, -0.15f)),
        (Bone.Hair, Bone.Head, "hair", new(0f, 1.5f, -0.1f)),
    ];

    public static int Count => Bones.Length;

    /// <summary>The height of the ankle when the foot stands on the ground.</summary>
    public static float AnkleHeight => PositionOf(Bone.FootLeft).Y;

    public static Vector3 PositionOf(Bone bone) => Bones[(int)bone].Position;

    public static Bone? ParentOf(Bone bone) => Bones[(int)bone].Parent;

    /// <summary>From the parent, as no bone is turned at rest.</summary>
    public static Vector3 LocalPositionOf(Bone bone) => PositionOf(bone) - (ParentOf(bone) is { } parent ? PositionOf(parent) : Vector3.Zero);

    /// <summary>The way from the model's top object to a bone.</summary>
    public static string PathOf(Bone bone)
        => $"{(ParentOf(bone) is { } parent ? PathOf(parent) : RootName)}/{Bones[(int)bone].Name}";

    /// <summary>Adds the bones to a model, in the order in which the skin counts them.</summary>
    public static Node[] AddTo(ModelFile model)
    {
        Node root = model.Add(RootName, Vector3.Zero);
        var nodes = new Node[Count];
        foreach ((Bone bone, Bone? parent, string name, _) in Bones)
            nodes[(int)bone] = model.Add(name, LocalPositionOf(bone), parent is { } above ? nodes[(int)above] : root);
        return nodes;
    }
}
