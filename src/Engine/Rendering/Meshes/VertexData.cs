using System.Runtime.InteropServices;

namespace Engine.Rendering.Meshes;

/// <summary>One kind of value for all vertices of a mesh; empty when the mesh has none.</summary>
internal abstract class VertexData
{
    public int Count { get; protected set; }

    public abstract ReadOnlySpan<byte> Bytes { get; }

    public void Clear() => Count = 0;

    public abstract void CopyFrom(VertexData other);

    /// <summary>Drops all values but those of some vertices, which get this order.</summary>
    public abstract void Keep(List<int> vertices);
}

internal sealed class VertexData<T> : VertexData where T : unmanaged
{
    private T[] _values = [];

    public ReadOnlySpan<T> Values => _values.AsSpan(0, Count);

    public override ReadOnlySpan<byte> Bytes => MemoryMarshal.AsBytes(Values);

    public void Set(ReadOnlySpan<T> values)
    {
        if (values.Length > _values.Length)
            _values = GC.AllocateUninitializedArray<T>(Math.Max(values.Length, _values.Length * 2)); // filled at once, and read as far as that
        else if (ReusedList.HasMuchRoom<T>(_values.Length, values.Length))
            _values = new T[values.Length];
        values.CopyTo(_values);
        Count = values.Length;
    }

    public override void CopyFrom(VertexData other) => Set(((VertexData<T>)other).Values);

    public override void Keep(List<int> vertices)
    {
        if (Count == 0)
            return;
        _values = [.. vertices.Select(vertex => _values[vertex])];
        Count = _values.Length;
    }
}
