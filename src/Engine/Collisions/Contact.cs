namespace Engine.Collisions;

/// <summary>A place where a shape lies in a collider.</summary>
/// <param name="Point">The deepest point of the collider's surface around the shape.</param>
/// <param name="Normal">Out of the collider, with length 1.</param>
/// <param name="Depth">Penetration: how far the shape must go that way to be free.</param>
internal readonly record struct Contact(Vector3 Point, Vector3 Normal, float Depth);
