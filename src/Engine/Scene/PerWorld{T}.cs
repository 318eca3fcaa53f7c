using System.Runtime.CompilerServices;

namespace Engine.Scene;

/// <summary>A value behind static members that each world has for itself: it begins anew with the next one.</summary>
/// <remarks>What has to be disposed of with the world, or belongs together, is a <see cref="WorldSystem"/>.</remarks>
/// <param name="make">Gives the first value of a world; none: the default of the type.</param>
public sealed class PerWorld<T>(Func<T>? make = null)
{
    private readonly ConditionalWeakTable<World, StrongBox<T?>> _values = [];

    public ref T Value => ref _values.GetOrAdd(World.Current, static (_, make) => new(make is null ? default : make()), make).Value!;
}
