namespace Engine.Scene.Saving;

/// <summary>Where something stands in a file. Only messages put it into words: a scene has thousands of places, and most are right.</summary>
internal sealed class FileLocation
{
    private readonly FileLocation? _above;
    private readonly string _name = "";
    private readonly int _index;

    private FileLocation(string name) => _name = name;

    private FileLocation(FileLocation above, string name) => (_above, _name) = (above, name);

    private FileLocation(FileLocation above, int index) => (_above, _index) = (above, index);

    /// <summary>The scene object that is made of what stands here: its name tells more than its number.</summary>
    public GameObject? Made { get; set; }

    /// <summary>An item of the list that stands here.</summary>
    public FileLocation this[int index] => new(this, index);

    public static implicit operator FileLocation(string top) => new(top);

    /// <summary>An entry of the object that stands here.</summary>
    public FileLocation Entry(string name) => new(this, name);

    public override string ToString()
        => _above is null ? _name
            : _name.Length > 0 ? $"{_above}.{_name}"
            : Made is { Name.Length: > 0 } ? $"{_above}[{Made.Name}]"
            : $"{_above}[{_index}]";
}
