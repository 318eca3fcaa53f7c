using Client.Skills.Acts.Records;

namespace Client.Skills.Acts;

/// <remarks>What only editors of acts ask for.</remarks>
public abstract partial class SkillPerformEvent
{
    protected static readonly IReadOnlySet<SkillWinType> FirstWindow = new HashSet<SkillWinType> { SkillWinType.Window1 };
    protected static readonly IReadOnlySet<SkillWinType> SecondWindow = new HashSet<SkillWinType> { SkillWinType.Window2 };

    private static readonly HashSet<SkillWinType> Everywhere = [SkillWinType.All];

    /// <summary>The editor's windows that list the event.</summary>
    protected virtual IReadOnlySet<SkillWinType> WinTypes => Everywhere;

    public bool MatchesWinType(SkillWinType type)
        => type == SkillWinType.All || WinTypes.Contains(SkillWinType.All) || WinTypes.Contains(type);

    /// <summary>Shows a moment of the act without playing it.</summary>
    public virtual void Seek(float localTime) { }

    /// <summary>What the act's file will say; none: the event isn't saved.</summary>
    public virtual SkillPerformEventData? GetData()
    {
        _data.StartTime = StartTime;
        return _data;
    }
}
