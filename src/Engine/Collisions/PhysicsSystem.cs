namespace Engine.Collisions;

/// <summary>All active colliders, sorted for quick tests, and the steps of the physics.</summary>
internal sealed class PhysicsSystem : WorldSystem
{
    private readonly List<Collider> _outdated = [];
    private readonly int[] _passes = new int[Layers.Count]; // for each layer the layers that it ignores
    private readonly Triggers _triggers;

    public PhysicsSystem()
    {
        Simulation = new(this);
        _triggers = new(this);
    }

    public BoundsTree<Collider> Tree { get; } = new();

    public Simulation Simulation { get; }

    public void Add(Collider collider)
    {
        collider.TreeHandle = Tree.Add(collider, collider.WorldBounds);
        _triggers.NoteChange(collider);
        if (!collider.IsTrigger && collider.AttachedBody is null)
            Simulation.NoteSceneryChange(collider.WorldBounds);
    }

    public void Remove(Collider collider)
    {
        Tree.Remove(collider.TreeHandle);
        collider.TreeHandle = -1;
        _triggers.Remove(collider);
        if (!collider.IsTrigger && collider.AttachedBody is null)
            Simulation.NoteSceneryChange(collider.WorldBounds);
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

    /// <param name="withBodies">Whether also what belongs to rigid bodies; else that waits for the next call.</param>
    private void BringUpToDate(bool withBodies)
    {
        int waiting = 0;
        for (int i = 0; i < _outdated.Count; i++)
        {
            Collider collider = _outdated[i];
            if (!collider.IsOutdated || collider.TreeHandle < 0)
                continue;
            bool isScenery = !collider.IsTrigger && collider.AttachedBody is null;
            if (isScenery)
                Simulation.NoteSceneryChange(collider.WorldBounds);
            collider.FollowParents();
            if (!withBodies && collider.AttachedBody is not null)
            {
                _outdated[waiting++] = collider;
                continue;
            }
            collider.NoteUpToDate();
            collider.UpdateShape();
            Tree.Move(collider.TreeHandle, collider.WorldBounds);
            _triggers.NoteChange(collider);
        }
        _outdated.RemoveRange(waiting, _outdated.Count - waiting);
    }

    public override void FixedStep(float seconds)
    {
        BringUpToDate(withBodies: false); // the simulation knows their shapes, and moves them now
        Simulation.Step(seconds);
        BringUpToDate();
        _triggers.Run();
    }

    public override void Animate() => Simulation.ShowBetweenSteps(Math.Clamp(World.Current.FixedStepShare, 0f, 1f));

    public override void ShutDown() => Simulation.Dispose();

    /// <summary>Finds the first collider that a ray meets.</summary>
    public bool CastRay(Vector3 origin, Vector3 direction, float length, int layers, bool hitTriggers, out RayHit hit)
    {
        BringUpToDate();
        return CastRay(new(layers, hitTriggers, false, null), origin, direction, length, out hit);
    }

    /// <summary>Finds the first solid collider without a body that a ray meets within a step, during which scenery rests.</summary>
    public bool CastRayAtScenery(Vector3 origin, Vector3 direction, float length, int layers, out RayHit hit)
        => CastRay(new(layers, HitTriggers: false, SceneryOnly: true, null), origin, direction, length, out hit);

    private bool CastRay(Filter filter, Vector3 origin, Vector3 direction, float length, out RayHit hit)
    {
        NearestRay visitor = new(filter, origin, direction);
        Tree.Cast(origin, direction, length, Vector3.Zero, ref visitor);
        hit = visitor.Hit;
        return hit.Collider is not null;
    }

    /// <summary>Adds every collider that a ray meets to a list, each once.</summary>
    public void CastRayAll(Vector3 origin, Vector3 direction, float length, int layers, bool hitTriggers, List<RayHit> hits)
    {
        BringUpToDate();
        AllAlongRay visitor = new(new(layers, hitTriggers, false, null), origin, direction, hits);
        Tree.Cast(origin, direction, length, Vector3.Zero, ref visitor);
    }

    /// <summary>Finds the first collider that a travelling shape meets.</summary>
    public bool CastShape(in RoundedBox shape, Vector3 direction, float length, int layers, bool hitTriggers, Collider? except, out RayHit hit)
    {
        BringUpToDate();
        NearestShape visitor = new(new(layers, hitTriggers, false, except), shape, direction);
        Tree.Cast(shape.Center, direction, length, shape.Extents, ref visitor);
        hit = visitor.Hit;
        return hit.Collider is not null;
    }

    /// <summary>Which colliders a test is about.</summary>
    private readonly record struct Filter(int Layers, bool HitTriggers, bool SceneryOnly, Collider? Except)
    {
        public bool Takes(Collider collider)
            => (Layers & (1 << collider.GameObject.Layer)) != 0
                && (HitTriggers || !collider.IsTrigger)
                && !(SceneryOnly && collider.AttachedBody is not null)
                && collider != Except;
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
