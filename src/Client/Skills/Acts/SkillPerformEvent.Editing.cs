namespace Client.Skills.Acts;

/// <remarks>What only editors of acts ask for.</remarks>
public abstract partial class SkillPerformEvent
{
    /// <summary>The editor's window that lists the event.</summary>
    private SkillWinType WinType => Kind switch
    {
        PerformEventKind.SkillLutElement or PerformEventKind.SkillMarkEvent => SkillWinType.All,
        PerformEventKind.SkillPreloadEvent or PerformEventKind.PerformModelEffect => SkillWinType.All,
        PerformEventKind.SkillAudioEvent or PerformEventKind.SkillHeadPlateEvent => SkillWinType.Window2,
        _ => SkillWinType.Window1,
    };

    public bool MatchesWinType(SkillWinType type) => type == SkillWinType.All || WinType == SkillWinType.All || WinType == type;

    /// <summary>Shows a moment of the act without playing it.</summary>
    public virtual void Seek(float localTime) { }

    /// <summary>What the act's file will say; none: the event isn't saved.</summary>
    public virtual SkillPerformEventData? GetData()
    {
        _data.StartTime = StartTime;
        return _data;
    }
}
