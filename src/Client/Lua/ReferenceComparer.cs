using System.Runtime.CompilerServices;

namespace Client.Lua;

/// <summary>Tells objects apart by identity, whatever their own idea of equality.</summary>
public sealed class ReferenceComparer : IEqualityComparer<object>
{
    public static readonly ReferenceComparer Instance = new();

    private ReferenceComparer() { }

    public new bool Equals(object? left, object? right) => ReferenceEquals(left, right);

    public int GetHashCode(object target) => RuntimeHelpers.GetHashCode(target);
}
