namespace Client.Skills.Units;

/// <summary>The units of the skill editor, by the numbers that it gave them.</summary>
public sealed class SkillEditorHelper : WorldSystem<SkillEditorHelper>
{
    private readonly Dictionary<long, SkillPreviewActorBuilder> _units = [];
    private int _lastUnitId;

    /// <summary>Whether anybody's head plate may be seen.</summary>
    public bool ShowsPlates { get; private set; } = true;

    /// <returns>The number of the unit, from 1 on. None is given twice.</returns>
    public int CreateUnit(string modelName)
    {
        _units.Add(++_lastUnitId, new(modelName));
        return _lastUnitId;
    }

    public SkillPreviewActorBuilder? GetUnit(long id) => _units.GetValueOrDefault(id);

    public void RemoveUnit(long id)
    {
        if (_units.Remove(id, out SkillPreviewActorBuilder? unit))
            unit.Release();
    }

    /// <summary>Runs each frame.</summary>
    public void Update()
    {
        foreach (SkillPreviewActorBuilder unit in _units.Values)
            unit.Tick();
    }

    public void SetShowPlates(bool shows)
    {
        if (ShowsPlates == shows)
            return;
        ShowsPlates = shows;
        foreach (SkillPreviewActorBuilder unit in _units.Values)
            unit.ShowHeadPlate(shows);
    }
}
