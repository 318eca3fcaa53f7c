using System.Diagnostics.CodeAnalysis;

namespace Engine.Tests;

/// <summary>Takes vectors for equal that lie close together.</summary>
internal sealed class NearVector(float distance) : IEqualityComparer<Vector4>, IEqualityComparer<Vector3>, IEqualityComparer<Vector2>
{
    public bool Equals(Vector4 x, Vector4 y) => Vector4.Distance(x, y) <= distance;

    public bool Equals(Vector3 x, Vector3 y) => Vector3.Distance(x, y) <= distance;

    public bool Equals(Vector2 x, Vector2 y) => Vector2.Distance(x, y) <= distance;

    public int GetHashCode([DisallowNull] Vector4 value) => 0;

    public int GetHashCode([DisallowNull] Vector3 value) => 0;

    public int GetHashCode([DisallowNull] Vector2 value) => 0;
}
