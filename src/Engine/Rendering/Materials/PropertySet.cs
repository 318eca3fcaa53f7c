using Engine.Rendering.Textures;

namespace Engine.Rendering.Materials;

/// <summary>Values for shaders by property id, see <see cref="Shader.PropertyToId"/>.</summary>
/// <remarks>Used for the values of a material, for what a single draw changes of them, and for global values.</remarks>
public sealed class PropertySet
{
    private int[] _ids = [];
    private PropertyValue[] _values = [];

    public int Count { get; private set; }

    /// <summary>Changes with every write.</summary>
    internal int Version { get; private set; }

    public void Clear()
    {
        Array.Clear(_values, 0, Count);
        Count = 0;
        Version++;
    }

    public float GetFloat(int id) => Find(id).Vector.X;

    public void SetFloat(int id, float value) => Slot(id).Vector = new(value);

    public Vector4 GetVector(int id) => Find(id).Vector;

    public void SetVector(int id, Vector4 value) => Slot(id).Vector = value;

    public Texture? GetTexture(int id) => Find(id).Object as Texture;

    public void SetTexture(int id, Texture? value) => Slot(id).Object = value;

    public Matrix4x4 GetMatrix(int id) => Find(id).Object is Matrix4x4[] matrix ? matrix[0] : Matrix4x4.Identity;

    /// <summary>Reuses the place that is there, so that a matrix written every frame makes no garbage.</summary>
    public void SetMatrix(int id, in Matrix4x4 value)
    {
        ref object? slot = ref Slot(id).Object;
        if (slot is Matrix4x4[] matrix)
            matrix[0] = value;
        else
            slot = new[] { value };
    }

    internal void Set(int id, in PropertyValue value) => Slot(id) = value;

    /// <summary>Takes over all values of another set; others stay.</summary>
    public void CopyFrom(PropertySet other)
    {
        for (int i = 0; i < other.Count; i++)
        {
            PropertyValue value = other._values[i];
            if (value.Object is Matrix4x4[] matrix)
                value.Object = matrix.Clone();
            Slot(other._ids[i]) = value;
        }
    }

    /// <summary>A number that sets have in common when they differ only in one property.</summary>
    /// <remarks>The same in each run, unlike hash codes: it decides what is drawn first.</remarks>
    internal int NumberWithout(int id)
    {
        int number = 0;
        for (int i = 0; i < Count; i++)
        {
            if (_ids[i] == id)
                continue;
            (Vector4 vector, object? other) = (_values[i].Vector, _values[i].Object);
            foreach (int part in (ReadOnlySpan<int>)[_ids[i], vector.X.GetHashCode(), vector.Y.GetHashCode(), vector.Z.GetHashCode(), vector.W.GetHashCode(), (other as Texture)?.InstanceId ?? 0])
                number = (number ^ part) * 16777619; // FNV-1
        }
        return number ^ number >> 16; // only few of the bits count
    }

    /// <summary>Whether another set has the same values, set in the same order, except for one property.</summary>
    internal bool EqualsWithout(int id, PropertySet other)
    {
        for (int i = 0, k = 0; ; i++, k++)
        {
            i += i < Count && _ids[i] == id ? 1 : 0;
            k += k < other.Count && other._ids[k] == id ? 1 : 0;
            if (i == Count || k == other.Count)
                return i == Count && k == other.Count;
            if (_ids[i] != other._ids[k] || _values[i].Vector != other._values[k].Vector || _values[i].Object != other._values[k].Object)
                return false;
        }
    }

    internal bool TryFind(int id, out PropertyValue value)
    {
        int index = IndexOf(id);
        value = index < 0 ? default : _values[index];
        return index >= 0;
    }

    /// <summary>The value, or zeros and none when it isn't there.</summary>
    private PropertyValue Find(int id) => TryFind(id, out PropertyValue value) ? value : default;

    private int IndexOf(int id) => _ids.AsSpan(0, Count).IndexOf(id);

    private ref PropertyValue Slot(int id)
    {
        Version++;
        int index = IndexOf(id);
        if (index < 0)
        {
            if (Count == _ids.Length)
            {
                Array.Resize(ref _ids, Math.Max(4, Count * 2));
                Array.Resize(ref _values, _ids.Length);
            }
            index = Count++;
            _ids[index] = id;
            _values[index] = default;
        }
        return ref _values[index];
    }
}
