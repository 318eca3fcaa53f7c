namespace Client.Skills.Acts;

/// <summary>What an act's file says about one event.</summary>
/// <remarks>
/// The public fields are the keys of the file. Some say nothing to any event; they are kept for the programs that do. For the
/// same reason choices are numbers here: a file may hold others than the enumeration has.
/// </remarks>
public abstract class SkillPerformEventData
{
    /// <summary>Seconds from the start of the act.</summary>
    public float StartTime;

    /// <summary>The kind that the class is named after.</summary>
    public PerformEventKind Kind => Enum.Parse<PerformEventKind>(GetType().Name[..^"Data".Length]);
}
