namespace Engine.Scene;

/// <summary>The children of an object, or the objects at the top of the scene, in their order.</summary>
/// <remarks>Taking one away near either end costs the same however many there are: whole scenes are destroyed in their order.</remarks>
internal sealed class SiblingList
{
    private Transform[] _items = [];
    private int _start, _end;

    public int Count => _end - _start;

    /// <summary>Valid until the order changes.</summary>
    public ReadOnlySpan<Transform> Items => _items.AsSpan(_start.._end);

    /// <exception cref="ArgumentOutOfRangeException">There aren't so many.</exception>
    public Transform this[int index]
    {
        get
        {
            ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual((uint)index, (uint)Count, nameof(index));
            return _items[_start + index];
        }
        set => _items[_start + index] = value;
    }

    public ReadOnlySpan<Transform>.Enumerator GetEnumerator() => Items.GetEnumerator();

    public void Add(Transform item)
    {
        if (_end == _items.Length)
        {
            Transform[] items = new Transform[Math.Max(Count * 2, 4)];
            Items.CopyTo(items);
            (_items, _start, _end) = (items, 0, Count);
        }
        _items[_end++] = item;
    }

    public void Insert(int index, Transform item)
    {
        Add(item);
        int slot = _start + index;
        Array.Copy(_items, slot, _items, slot + 1, _end - slot - 1);
        _items[slot] = item;
    }

    public bool Remove(Transform item)
    {
        int index = IndexOf(item);
        if (index < 0)
            return false;
        if (index < Count / 2) // the shorter side closes the gap
        {
            Array.Copy(_items, _start, _items, _start + 1, index);
            _items[_start++] = null!;
        }
        else
        {
            Array.Copy(_items, _start + index + 1, _items, _start + index, Count - index - 1);
            _items[--_end] = null!;
        }
        return true;
    }

    public void Clear()
    {
        Array.Clear(_items);
        _start = _end = 0;
    }

    public int IndexOf(Transform item)
    {
        if (Count > 0 && _items[_end - 1] == item)
            return Count - 1;
        for (int i = _start; i < _end; i++)
        {
            if (_items[i] == item)
                return i - _start;
        }
        return -1;
    }
}
