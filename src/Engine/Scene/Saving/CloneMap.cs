namespace Engine.Scene.Saving;

/// <summary>Which object of a clone stands for which of its source.</summary>
internal sealed class CloneMap
{
    private readonly List<(EngineObject Source, EngineObject Clone)> _pairs = [];
    private Dictionary<EngineObject, EngineObject>? _clones;

    public IReadOnlyList<(EngineObject Source, EngineObject Clone)> Pairs => _pairs;

    public void Add(EngineObject source, EngineObject clone) => _pairs.Add((source, clone));

    /// <summary>The clone's own counterpart of an object, or the object itself when it lies outside the source.</summary>
    public EngineObject Find(EngineObject source)
    {
        if (source is not (GameObject or Component))
            return source;
        // Most clones hold no references within themselves, so the dictionary is only made for those that do.
        _clones ??= _pairs.ToDictionary(pair => pair.Source, pair => pair.Clone);
        return _clones.GetValueOrDefault(source, source);
    }
}
