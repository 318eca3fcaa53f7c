using Engine.Collisions;

namespace Bindings;

[Bind(typeof(Physics))]
[Bind(typeof(RayHit))]
[Bind(typeof(Collider))]
[Bind(typeof(BoxCollider))]
[Bind(typeof(CapsuleCollider))]
[Bind(typeof(SphereCollider))]
[Bind(typeof(MeshCollider))]
[Bind(typeof(TerrainCollider))]
[Bind(typeof(RigidBody))]
[Bind(typeof(CharacterMover))]
[Bind(typeof(PhysicsMaterial))]
[Bind(typeof(BodyJoint))]
public sealed partial class BoundClasses;
