using Engine.Collisions;
using Engine.Scene.Saving;

namespace Engine.Animation;

/// <summary>Makes a model a ragdoll, and blends it back into its animation.</summary>
/// <remarks>
/// The parts are the rigid bodies on the bones, in the order of the tree: part 0 is the hips. A body on the model's own
/// object is none of them.
/// </remarks>
[ForScripts]
[LateOrder(-100)] // before anything that bends the posed bones
public sealed class RagdollManager : ScriptComponent
{
    private readonly List<RigidBody> _parts = [];
    private readonly List<ClipDriver> _stopped = [];
    private readonly List<(Transform Bone, Quaternion Rotation)> _pose = [];
    private Vector3 _hipsPosition;
    private float _blend;

    /// <summary>How hard the parts are to throw: they get the force divided by this as speed.</summary>
    [Saved]
    public float HitResistance { get; set; } = 8f;

    /// <summary>Seconds from the fallen pose back to the animation.</summary>
    [Saved]
    public float BlendTime { get; set; } = 0.5f;

    /// <summary>Forces up to this don't throw the body when only strong ones should.</summary>
    [Saved]
    public float HitReactionTolerance { get; set; } = 20f;

    /// <summary>How hard the body as a whole is to throw.</summary>
    [Saved]
    public float Weight { get; set; } = 32f;

    /// <summary>Whether the model is a ragdoll, posed by physics.</summary>
    public bool IsFullRagdoll { get; private set; }

    /// <summary>Whether it is on its way back to the animation.</summary>
    public bool IsGettingUp { get; private set; }

    /// <summary>Runs when the body begins to fall.</summary>
    public Action? Hit { get; set; }

    /// <summary>Runs when the animation has the body back.</summary>
    public Action? LastEvent { get; set; }

    /// <summary>Runs when the way back to the animation begins.</summary>
    public Action? TransitionStarted { get; set; }

    /// <summary>Lets the body fall.</summary>
    /// <param name="parts">The numbers of the parts that get a push; none for no part.</param>
    /// <param name="partForce">The push for each of them.</param>
    /// <param name="force">A push for the whole body.</param>
    /// <param name="onlyIfStrong">Whether pushes within the tolerance leave it standing.</param>
    public void StartRagdoll(int[]? parts, Vector3 partForce, Vector3 force = default, bool onlyIfStrong = false)
    {
        if (onlyIfStrong && MathF.Max(partForce.Length(), force.Length()) <= HitReactionTolerance)
            return;
        if (!IsFullRagdoll)
        {
            _parts.Clear();
            _parts.AddRange(GetComponentsInChildren<RigidBody>().Where(part => part.GameObject != GameObject));
            foreach (ClipDriver driver in GetComponentsInChildren<ClipDriver>())
            {
                if (driver.Enabled && !_stopped.Contains(driver))
                    _stopped.Add(driver);
                driver.Enabled = false;
            }
        }
        IsGettingUp = false;
        IsFullRagdoll = true;
        foreach (RigidBody part in _parts)
        {
            part.IsKinematic = false;
            part.UsesGravity = true;
            part.AddImpulse(force * (part.Mass / MathF.Max(Weight, 0.01f)));
        }
        foreach (int number in parts ?? [])
        {
            if (number >= 0 && number < _parts.Count)
                _parts[number].AddImpulse(partForce * (_parts[number].Mass / MathF.Max(HitResistance, 0.01f)));
        }
        Hit?.Invoke();
    }

    /// <summary>Takes the body back from physics: it gets up where it lies.</summary>
    public void BlendToAnimation()
    {
        if (!IsFullRagdoll)
            return;
        IsFullRagdoll = false;
        IsGettingUp = true;
        _blend = 0f;
        foreach (RigidBody part in _parts)
        {
            part.IsKinematic = true;
            part.UsesGravity = false;
        }
        if (_parts.Count > 0 && _parts[0].Exists())
            MoveToBody(_parts[0].Transform);
        _pose.Clear();
        foreach (Transform bone in GetComponentsInChildren<Transform>())
        {
            if (bone != Transform)
                _pose.Add((bone, bone.LocalRotation));
        }
        foreach (ClipDriver driver in _stopped)
            driver.IfExists()?.Enabled = true;
        _stopped.Clear();
        TransitionStarted?.Invoke();
    }

    public override void OnLateFrame()
    {
        if (!IsGettingUp)
            return;
        _blend += BlendTime > 0f ? Clock.FrameTime / BlendTime : 1f;
        float share = Scalar.SmoothStep(_blend);
        foreach ((Transform bone, Quaternion rotation) in _pose)
        {
            if (bone.Exists())
                bone.LocalRotation = Quaternion.Slerp(rotation, bone.LocalRotation, share);
        }
        if (_parts.Count > 0 && _parts[0].Exists())
            _parts[0].Transform.LocalPosition = Vector3.Lerp(_hipsPosition, _parts[0].Transform.LocalPosition, share);
        if (_blend < 1f)
            return;
        IsGettingUp = false;
        LastEvent?.Invoke();
    }

    /// <summary>Brings the model's object to the ground below its body, without moving the body.</summary>
    private void MoveToBody(Transform hips)
    {
        Vector3 position = hips.Position;
        Quaternion rotation = hips.Rotation;
        Vector3 ground = position with { Y = Transform.Position.Y };
        foreach (RayHit hit in Physics.RayCastAll(new Ray(position + Axis.Up, -Axis.Up), 4f))
        {
            if (hit.Transform!.IsChildOf(Transform))
                continue; // its own arm
            ground = hit.Point;
            break;
        }
        Transform.Position = ground;
        hips.Rotation = rotation;
        hips.Position = position;
        _hipsPosition = hips.LocalPosition;
    }
}
