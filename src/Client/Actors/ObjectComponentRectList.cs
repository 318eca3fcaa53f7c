namespace Client.Actors;

/// <summary>The regions of the ground that an actor watches, and the one that it is in.</summary>
internal sealed class ObjectComponentRectList
{
    private const int None = -1;

    private readonly List<(int Id, Rect Area)> _regions = [];
    private int _current = None;

    /// <summary>-1 outside all regions.</summary>
    public int CurrentId => _current == None ? None : _regions[_current].Id;

    /// <param name="id">What the scripts call it.</param>
    /// <param name="area">In x and z.</param>
    public void Add(int id, Rect area) => _regions.Add((id, area));

    /// <returns>Whether somebody at this place is in another region than before.</returns>
    public bool Update(Vector3 position)
    {
        int before = _current;
        _current = None;
        for (int i = 0; i < _regions.Count && _current == None; i++)
        {
            if (_regions[i].Area.Contains(new(position.X, position.Z)))
                _current = i;
        }
        return _current != before;
    }
}
