namespace Client.Update.Program;

/// <summary>How a step of the update has ended.</summary>
public enum UpdateOutcome
{
    /// <summary>Nothing to do, or not over yet.</summary>
    Unset = 0,
    Proceed = 1,

    /// <summary>The program isn't looked after in this run, since it is being reviewed or evaluated.</summary>
    Bypass = 2,
    Failed = 3,
}
