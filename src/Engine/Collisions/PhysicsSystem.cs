namespace Engine.Collisions;

/// <summary>All active colliders, sorted for quick tests, and the steps of the physics.</summary>
internal sealed class PhysicsSystem : FrameSystem
{
    private readonly List<Collider> _outdated = [];
    private readonly int[] _passes = new int[Layers.Count]; // for each layer the layers that it ignores
    private readonly Triggers _triggers;

    public PhysicsSystem()
    {
        Simulation = new(this);
        _triggers = new(this);
    }

    /// <summary>Reused by searches.</summary>
    public List<RayHit> Found { get; } = [];

    /// <summary>Solid colliders that belong to no body.</summary>
    public BoundsTree<Collider> Scenery { get; } = new();

    /// <summary>Solid parts of bodies. They move in every step, which would cost much in a large tree.</summary>
    public BoundsTree<Collider> Bodies { get; } = new();

    /// <summary>Trigger volumes, whoever they belong to.</summary>
    public BoundsTree<Collider> Volumes { get; } = new();

    public Simulation Simulation { get; }

    public void Add(Collider collider)
    {
        Sort(collider);
        _triggers.NoteChange(collider);
    }

    public void Remove(Collider collider)
    {
        if (collider.Tree == Scenery)
            Simulation.NoteSceneryChange(collider.WorldBounds);
        collider.Tree?.Remove(collider.TreeHandle);
        collider.Tree = null;
        _triggers.Remove(collider);
    }

    /// <summary>Puts a collider into the tree of its kind, at its place.</summary>
    public void Sort(Collider collider)
    {
        BoundsTree<Collider> tree = collider.IsTrigger ? Volumes : collider.AttachedBody is null ? Scenery : Bodies;
        if (tree == Scenery)
            Simulation.NoteSceneryChange(collider.WorldBounds);
        if (collider.Tree == tree)
        {
            tree.Move(collider.TreeHandle, collider.WorldBounds);
            return;
        }
        collider.Tree?.Remove(collider.TreeHandle);
        collider.Tree = tree;
        collider.TreeHandle = tree.Add(collider, collider.WorldBounds);
    }

    public void NoteChange(Collider collider) => _outdated.Add(collider);

    public bool LayersCollide(int first, int second) => (LayersMetBy(first) & (1 << second)) != 0;

    /// <summary>All layers that things of a layer touch.</summary>
    public int LayersMetBy(int layer) => ~_passes[layer];

    public void SetLayersCollide(int first, int second, bool collide)
    {
        _passes[first] = collide ? _passes[first] & ~(1 << second) : _passes[first] | (1 << second);
        _passes[second] = collide ? _passes[second] & ~(1 << first) : _passes[second] | (1 << first);
    }

    /// <summary>Puts everything that has moved into its new place, so that tests see the scene as it is now.</summary>
    public void BringUpToDate() => BringUpToDate(withBodies: true);

    /// <param name="withBodies">Whether also parts of bodies; else they wait for the next call.</param>
    private void BringUpToDate(bool withBodies)
    {
        int waiting = 0;
        for (int i = 0; i < _outdated.Count; i++)
        {
            Collider collider = _outdated[i];
            if (collider.Tree is null)
            {
                collider.NoteUpToDate(); // has been switched off
                continue;
            }
            if (collider.Tree == Scenery)
                Simulation.NoteSceneryChange(collider.WorldBounds);
            collider.FollowParents();
            if (!withBodies && collider.Tree == Bodies && !collider.IsTrigger)
            {
                _outdated[waiting++] = collider;
                continue;
            }
            collider.NoteUpToDate();
            collider.UpdateShape();
            Sort(collider);
            _triggers.NoteChange(collider);
        }
        _outdated.RemoveRange(waiting, _outdated.Count - waiting);
    }

    public override void FixedStep(float seconds)
    {
        BringUpToDate(withBodies: false); // the simulation knows their shapes, and moves them now
        Simulation.Step(seconds);
        if (!Volumes.IsEmpty) // else only rays look for them, which may never come
            BringUpToDate();
        _triggers.Run();
    }

    public override void Animate() => Simulation.ShowBetweenSteps(Math.Clamp(World.Current.FixedStepShare, 0f, 1f));

    public override void ShutDown() => Simulation.Dispose();

    /// <summary>Finds the first collider that a ray meets.</summary>
    public bool CastRay(Vector3 origin, Vector3 direction, float length, int layers, bool hitTriggers, out RayHit hit)
    {
        NearestRay visitor = new(new(layers, null), origin, direction);
        Cast(origin, direction, length, Vector3.Zero, hitTriggers, ref visitor);
        hit = visitor.Hit;
        return hit.Collider is not null;
    }

    /// <summary>Finds the first solid collider without a body that a ray meets within a step, during which scenery rests.</summary>
    public bool CastRayAtScenery(Vector3 origin, Vector3 direction, float length, int layers, out RayHit hit)
    {
        NearestRay visitor = new(new(layers, null), origin, direction);
        Scenery.Cast(origin, direction, length, Vector3.Zero, ref visitor);
        hit = visitor.Hit;
        return hit.Collider is not null;
    }

    /// <summary>Adds every collider that a ray meets to a list, each once.</summary>
    public void CastRayAll(Vector3 origin, Vector3 direction, float length, int layers, bool hitTriggers, List<RayHit> hits)
    {
        AllAlongRay visitor = new(new(layers, null), origin, direction, hits);
        Cast(origin, direction, length, Vector3.Zero, hitTriggers, ref visitor);
    }

    /// <summary>Finds the first collider that a travelling shape meets.</summary>
    public bool CastShape(in RoundedBox shape, Vector3 direction, float length, int layers, bool hitTriggers, Collider? except, out RayHit hit)
    {
        NearestShape visitor = new(new(layers, except), shape, direction);
        Cast(shape.Center, direction, length, shape.Extents, hitTriggers, ref visitor);
        hit = visitor.Hit;
        return hit.Collider is not null;
    }

    private void Cast<T>(Vector3 origin, Vector3 direction, float length, Vector3 margin, bool hitTriggers, ref T visitor)
        where T : struct, BoundsTree<Collider>.IRayVisitor
    {
        BringUpToDate();
        length = Scenery.Cast(origin, direction, length, margin, ref visitor);
        length = Bodies.Cast(origin, direction, length, margin, ref visitor);
        if (hitTriggers)
            Volumes.Cast(origin, direction, length, margin, ref visitor);
    }

    /// <summary>Which colliders a test is about.</summary>
    private readonly record struct Filter(int Layers, Collider? Except)
    {
        public bool Takes(Collider collider) => (Layers & (1 << collider.GameObject.Layer)) != 0 && collider != Except;
    }

    private struct NearestRay(Filter filter, Vector3 origin, Vector3 direction) : BoundsTree<Collider>.IRayVisitor
    {
        public RayHit Hit;

        public float Visit(Collider item, float length)
            => filter.Takes(item) && item.CastRay(origin, direction, length, ref Hit) ? Hit.Distance : length;
    }

    private struct NearestShape(Filter filter, RoundedBox shape, Vector3 direction) : BoundsTree<Collider>.IRayVisitor
    {
        public RayHit Hit;

        public float Visit(Collider item, float length)
        {
            if (!filter.Takes(item))
                return length;
            Bounds reach = item.WorldBounds;
            reach.Extents += shape.Extents;
            Vector3 start = Casting.Approach(reach, shape.Center, direction, out float skipped);
            if (!item.CastShape(shape.At(start), direction, length - skipped, ref Hit))
                return length;
            Hit.Distance += skipped;
            return Hit.Distance;
        }
    }

    private readonly struct AllAlongRay(Filter filter, Vector3 origin, Vector3 direction, List<RayHit> hits) : BoundsTree<Collider>.IRayVisitor
    {
        public float Visit(Collider item, float length)
        {
            RayHit hit = default;
            if (filter.Takes(item) && item.CastRay(origin, direction, length, ref hit))
                hits.Add(hit);
            return length;
        }
    }
}
