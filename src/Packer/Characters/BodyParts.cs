/*
 * Describes, as JSON components, the colliders, rigid bodies and joints for the bones of a person.
 * Of chooses them by bone, and the small methods below it fill in one component each.
 */
using System.Numerics;
using System.Text.Json.Nodes;

namespace Packer.Characters;

/// <summary>What physics needs to let somebody fall: a body with its shape on each greater bone, and a joint to the next one.</summary>
internal static class BodyParts
{
    /// <summary>
    /// Smaller bones such as hands, feet and hair get an empty array. The hips have no joint
    /// because the others hang on them. Each call makes new nodes, which matters as a JsonNode can
    /// have only one parent. The masses of a whole person add up to 45.
    /// </summary>
    public static JsonNode[] Of(Bone bone) => bone switch
    {
        Bone.Hips => [Box(new(0f, 0.02f, 0f), new(0.24f, 0.15f, 0.16f)), Body(9f)],
        Bone.Chest => [Box(new(0f, 0.06f, 0f), new(0.26f, 0.22f, 0.17f)), Body(9f), Joint(swing: 30f, twist: 20f, up: true)],
        Bone.Head =>
        [
            Part.Component("SphereCollider", ("Center", Part.Numbers(0f, 0.165f, 0f)), ("Radius", 0.16f)), Body(4f), Joint(swing: 35f, twist: 30f, up: true),
        ],
        Bone.UpperArmLeft or Bone.UpperArmRight => [Capsule(0.2f, 0.038f), Body(2f), Joint(swing: 85f, twist: 40f)],
        Bone.ForearmLeft or Bone.ForearmRight => [Capsule(0.27f, 0.034f), Body(1.5f), Joint(swing: 70f, twist: 30f)],
        Bone.ThighLeft or Bone.ThighRight => [Capsule(0.31f, 0.052f), Body(5f), Joint(swing: 60f, twist: 20f)],
        Bone.CalfLeft or Bone.CalfRight => [Capsule(0.38f, 0.045f), Body(3f), Joint(swing: 60f, twist: 10f)],
        _ => [],
    };

    /// <summary>
    /// Starts without gravity and kinematic, so forces don't move the body while that lasts.
    /// </summary>
    private static JsonObject Body(float mass)
        => Part.Component("RigidBody", ("Mass", mass), ("UsesGravity", false), ("IsKinematic", true), ("Drag", 0.2f), ("AngularDrag", 1.5f));

    /// <summary>
    /// Chest and head extend upwards from their bones, the limbs downwards, hence the sign of the
    /// direction.
    /// </summary>
    private static JsonObject Joint(float swing, float twist, bool up = false)
        => Part.Component("BodyJoint", ("Direction", Part.Numbers(0f, up ? 1f : -1f, 0f)), ("SwingLimit", swing), ("TwistLimit", twist));

    private static JsonObject Box(Vector3 center, Vector3 size)
        => Part.Component("BoxCollider", ("Center", Part.Numbers(center)), ("Size", Part.Numbers(size)));

    /// <summary>A limb that hangs from its bone.</summary>
    private static JsonObject Capsule(float length, float radius)
        => Part.Component("CapsuleCollider", ("Center", Part.Numbers(0f, -length / 2f, 0f)), ("Height", length), ("Radius", radius));
}
