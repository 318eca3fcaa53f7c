using Engine.Animation;
using Engine.Collisions;
using Engine.Rendering.Views;

namespace Client.Actors.Looks;

/// <summary>Lets a human model fall and get up again. The model needs a <see cref="RagdollManager"/>, and a body and a collider of its own.</summary>
/// <remarks>While it lies, physics takes finer steps for the whole scene.</remarks>
[ForScripts]
public sealed class RagdollHelperHum : ScriptComponent
{
    private const float FallingStep = 0.005f, UsualStep = 0.05f; // seconds
    private const float PartMass = 40f;
    private static readonly Vector3 PartPush = new(0f, -5000f, 0f);

    /// <summary>The push with which the body falls; upwards.</summary>
    public int PlusSGravity = -80;

    /// <summary>For scripts.</summary>
    public Camera? _camera;

    private RigidBody[] _bodies = [];
    private RagdollManager? _manager;
    private RigidBody? _root;
    private Collider? _shape;
    private bool _isLying;

    public override void OnCreate()
    {
        _bodies = GetComponentsInChildren<RigidBody>(includeInactive: true);
        HoldBodies();
    }

    public override void OnStart()
    {
        _manager = GetComponent<RagdollManager>();
        if (_manager is null)
        {
            Log.Warning("Cannot find RagdollManager");
            return;
        }
        _root = GetComponent<RigidBody>();
        if (_root is null)
        {
            Log.Warning("Cannot find rigidbody");
            return;
        }
        _root.FreezesRotation = true;
        if (GetComponent<ClipDriver>() is null)
            Log.Error("Cannot find animator component.");
        _shape = GetComponent<Collider>();
        if (_shape is null)
            Log.Error("Cannot find Collider component.");
        _manager.Hit = StepAside;
        _manager.LastEvent = StepBack;
        _manager.TransitionStarted = () =>
        {
            if (!_manager.IsFullRagdoll && !_manager.IsGettingUp)
                StepBack();
        };
        _manager.HitResistance = 8f;
        _manager.BlendTime = 0.5f;
        _manager.HitReactionTolerance = 20f;
        _manager.Weight = 32f;
    }

    public void PlayRagdoll()
    {
        if (!_manager.Exists())
            return;
        GetComponent<ActionComponent>()?.Enabled = false;
        foreach (RigidBody body in _bodies.Where(body => body.Exists()))
        {
            body.UsesGravity = true;
            body.Mass = PartMass;
            body.AddLocalForce(PartPush);
            body.IsKinematic = false;
        }
        _manager.StartRagdoll([0], new(0f, PlusSGravity, 0f));
        Clock.FixedStep = FallingStep;
        _isLying = true;
    }

    /// <summary>Lets the body get up where it lies.</summary>
    public void ResetAni()
    {
        if (!_manager.Exists())
            return;
        _manager.BlendToAnimation(); // first: it starts from the pose that physics left, which the next line changes
        GetComponent<ActionComponent>()?.Enabled = true;
        HoldBodies();
        Clock.FixedStep = UsualStep;
        _isLying = false;
    }

    public override void OnDestroy()
    {
        if (_isLying)
            Clock.FixedStep = UsualStep;
    }

    /// <summary>Switches falling on or off for this model.</summary>
    public void CanUse(bool on)
    {
        _manager ??= GetComponent<RagdollManager>();
        _manager.IfExists()?.Enabled = on;
        Enabled = on;
    }

    private void HoldBodies()
    {
        foreach (RigidBody body in _bodies.Where(body => body.Exists()))
            (body.UsesGravity, body.IsKinematic) = (false, true);
    }

    /// <summary>The parts fall, so the shape that stands for the whole body is out of their way.</summary>
    private void StepAside()
    {
        if (_root.Exists())
            (_root.Velocity, _root.DetectsCollisions, _root.IsKinematic) = (Vector3.Zero, false, true);
        _shape.IfExists()?.Enabled = false;
    }

    /// <remarks>The body stays kinematic, as it was before the fall: the parts stand within its shape and would push it away.</remarks>
    private void StepBack()
    {
        _root.IfExists()?.DetectsCollisions = true;
        _shape.IfExists()?.Enabled = true;
    }
}
