namespace Engine.Rigs;

/// <summary>What lies between two views. It can be added up and scaled.</summary>
/// <param name="Displacement">Of the position, in metres.</param>
/// <param name="Turn">Along the axis of the turn, as long as its angle in degrees.</param>
/// <param name="Lens">Between the lenses: field of view, nearest and furthest distance.</param>
internal readonly record struct ViewOffset(Vector3 Displacement, Vector3 Turn, Vector3 Lens)
{
    public static ViewOffset operator +(in ViewOffset a, in ViewOffset b) => new(a.Displacement + b.Displacement, a.Turn + b.Turn, a.Lens + b.Lens);

    public static ViewOffset operator -(in ViewOffset a, in ViewOffset b) => new(a.Displacement - b.Displacement, a.Turn - b.Turn, a.Lens - b.Lens);

    public static ViewOffset operator *(in ViewOffset offset, float factor) => new(offset.Displacement * factor, offset.Turn * factor, offset.Lens * factor);
}
