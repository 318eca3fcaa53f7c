namespace Client.Skills.Acts;

/// <remarks>What only editors of acts ask for.</remarks>
public sealed partial class SkillActEntity
{
    /// <summary>The event that an editor has chosen; -1: none.</summary>
    public int SelectIndex { get; set; } = -1;

    /// <summary>Shows a moment of the act without playing it.</summary>
    public void SetLocalTime(float time) => ForEach(static (shown, time) => shown.Seek(time), time);

    public List<SkillPerformEvent> GetSkillActs() => _events;

    public List<SkillPerformEvent> GetSkillActsByWinType(SkillWinType type) => _events.FindAll(candidate => candidate.MatchesWinType(type));

    public void AddSkillActComponent(SkillPerformEvent added) => _events.Add(added);

    /// <summary>Takes an event out; a wrong index changes nothing.</summary>
    public void RemoveSkillActComponent(int index)
    {
        if (index < 0 || index >= _events.Count)
            return;
        SkillPerformEvent removed = _events[index];
        _events.RemoveAt(index);
        Guard(removed, static (removed, _) => removed.Release(), 0f);
    }

    /// <summary>The act as it is now, to be saved.</summary>
    public SkillActionJson GetActEntityData() => new()
    {
        Duration = LifeTime,
        Events = [.. _events.Select(saved => saved.GetData()).OfType<SkillPerformEventData>()],
    };
}
