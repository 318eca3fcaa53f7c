namespace Engine.Rigs;

/// <summary>What lies between two views. It can be added up and scaled.</summary>
/// <param name="Way">From place to place.</param>
/// <param name="Turn">Along the axis of the turn, as long as its angle in degrees.</param>
/// <param name="Lens">Between the lenses: field of view, nearest and furthest distance.</param>
internal readonly record struct ViewOffset(Vector3 Way, Vector3 Turn, Vector3 Lens)
{
    public static ViewOffset operator +(in ViewOffset a, in ViewOffset b) => new(a.Way + b.Way, a.Turn + b.Turn, a.Lens + b.Lens);

    public static ViewOffset operator -(in ViewOffset a, in ViewOffset b) => new(a.Way - b.Way, a.Turn - b.Turn, a.Lens - b.Lens);

    public static ViewOffset operator *(in ViewOffset offset, float factor) => new(offset.Way * factor, offset.Turn * factor, offset.Lens * factor);
}
