namespace Engine.Collisions;

/// <summary>Ray tests against the colliders of the scene, and the settings of the physics.</summary>
/// <remarks>
/// <para>
/// What a ray meets unless told otherwise: every layer but "Ignore Raycast", and solid colliders only. Trigger volumes
/// are areas, not things, so rays pass through them; ask for them with <c>hitTriggers</c>.
/// </para>
/// <para>
/// Hits come nearest first. A ray meets the outside of things: one that starts inside a collider, or below the ground,
/// doesn't hit it. A length of 0 or less, no direction and an empty layer mask hit nothing. A body counts where it is at
/// the moment of the call, also when it has been moved since the last step.
/// </para>
/// </remarks>
[ForScripts]
public static class Physics
{
    /// <summary>The layers that a ray meets when none are given.</summary>
    public const int DefaultLayers = ~(1 << Layers.IgnoreRaycast);

    /// <summary>Units per second squared.</summary>
    public static Vector3 Gravity
    {
        get => Running.Simulation.Gravity;
        set => Running.Simulation.Gravity = value;
    }

    private static PhysicsSystem Running => World.Current.System<PhysicsSystem>();

    /// <summary>Finds the first thing on a ray.</summary>
    public static bool RayCast(
        Ray ray, out RayHit hit, float distance = float.PositiveInfinity, int layers = DefaultLayers, bool hitTriggers = false)
    {
        hit = default;
        return IsSound(ray, distance) && Running.CastRay(ray.Origin, ray.Direction, distance, layers, hitTriggers, out hit);
    }

    /// <summary>Finds the first thing on a ray.</summary>
    public static bool RayCast(Vector3 origin, Vector3 direction, out RayHit hit,
        float distance = float.PositiveInfinity, int layers = DefaultLayers, bool hitTriggers = false)
        => RayCast(new Ray(origin, direction), out hit, distance, layers, hitTriggers);

    /// <summary>Finds the first thing that a ball on its way meets. What it touches from the start doesn't count.</summary>
    public static bool SphereCast(Ray ray, float radius, out RayHit hit,
        float distance = float.PositiveInfinity, int layers = DefaultLayers, bool hitTriggers = false)
    {
        if (!(radius > 0f))
            return RayCast(ray, out hit, distance, layers, hitTriggers);
        hit = default;
        return IsSound(ray, distance)
            && Running.CastShape(RoundedBox.Sphere(ray.Origin, radius), ray.Direction, distance, layers, hitTriggers, except: null, out hit);
    }

    /// <summary>Finds everything on a ray, nearest first, each collider once.</summary>
    public static RayHit[] RayCastAll(
        Ray ray, float distance = float.PositiveInfinity, int layers = DefaultLayers, bool hitTriggers = false)
        => [.. FindAll(ray, distance, layers, hitTriggers)];

    /// <summary>Fills an array with what lies on a ray, nearest first, and returns how many places it took.</summary>
    [NotForScripts]
    public static int RayCastAll(
        Ray ray, Span<RayHit> hits, float distance = float.PositiveInfinity, int layers = DefaultLayers, bool hitTriggers = false)
    {
        List<RayHit> found = FindAll(ray, distance, layers, hitTriggers);
        int count = Math.Min(found.Count, hits.Length);
        for (int i = 0; i < count; i++)
            hits[i] = found[i];
        return count;
    }

    /// <summary>Decides whether things of two layers touch each other; all do unless told otherwise.</summary>
    public static void SetLayersCollide(int first, int second, bool collide) => Running.SetLayersCollide(first, second, collide);

    /// <returns>Nearest first; valid until the next call.</returns>
    private static List<RayHit> FindAll(Ray ray, float distance, int layers, bool hitTriggers)
    {
        PhysicsSystem system = Running;
        system.Found.Clear();
        if (IsSound(ray, distance))
            system.CastRayAll(ray.Origin, ray.Direction, distance, layers, hitTriggers, system.Found);
        system.Found.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
        return system.Found;
    }

    private static bool IsSound(Ray ray, float distance)
        => distance > 0f && ray.Direction != Vector3.Zero && ray.Direction.IsFinite() && ray.Origin.IsFinite();
}
