namespace Engine.Scene;

/// <summary>The components of one kind that are on, in the order in which they were switched on. The world keeps one for each kind.</summary>
/// <remarks>Any may come and go while somebody walks the list: those that come wait for the next walk.</remarks>
public sealed class ActiveList<T> where T : Component
{
    private readonly Dictionary<T, int> _indices = [];
    private T?[] _members = new T?[8]; // null: a gap that one has left
    private int _end;
    private int _walks; // under way; places stay as they are until the last has ended

    public int Count => _indices.Count;

    /// <summary>The one that has been on for the longest time.</summary>
    public T? First
    {
        get
        {
            foreach (T member in this)
                return member;
            return null;
        }
    }

    /// <summary>The one that was switched on last.</summary>
    public T? Last
    {
        get
        {
            for (int i = _end - 1; i >= 0; i--)
            {
                if (_members[i] is { } member)
                    return member;
            }
            return null;
        }
    }

    public void Add(T component)
    {
        if (_indices.ContainsKey(component))
            return;
        if (_end == _members.Length)
            MakeRoom();
        _indices.Add(component, _end);
        _members[_end++] = component;
    }

    public void Remove(T component)
    {
        if (!_indices.Remove(component, out int index))
            return;
        _members[index] = null;
        while (_end > 0 && _members[_end - 1] is null && _walks == 0)
            _end--;
    }

    /// <summary>Takes a step for each; one that fails costs only itself.</summary>
    public void ForEach(Action<T> step)
    {
        foreach (T component in this)
            Guard.Run(component, step);
    }

    public Enumerator GetEnumerator() => new(this);

    /// <summary>Closes the gaps when they are many, else takes more memory.</summary>
    private void MakeRoom()
    {
        if (_walks > 0 || Count > _end / 2)
        {
            Array.Resize(ref _members, _end * 2);
            return;
        }
        int kept = 0;
        for (int i = 0; i < _end; i++)
        {
            if (_members[i] is not { } member)
                continue;
            _indices[member] = kept;
            _members[kept++] = member;
        }
        Array.Clear(_members, kept, _end - kept);
        _end = kept;
    }

    public ref struct Enumerator
    {
        private readonly ActiveList<T> _list;
        private readonly int _end;
        private int _next;

        internal Enumerator(ActiveList<T> list)
        {
            (_list, _end) = (list, list._end);
            list._walks++;
        }

        public T Current { get; private set; } = null!;

        public bool MoveNext()
        {
            while (_next < _end)
            {
                if (_list._members[_next++] is not { } member)
                    continue;
                Current = member;
                return true;
            }
            return false;
        }

        public readonly void Dispose() => _list._walks--;
    }
}
