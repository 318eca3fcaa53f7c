namespace Client.Update.Program;

/// <summary>How a step of the update has ended. Whether the game can do without it is for the next step to say.</summary>
public enum UpdateOutcome
{
    /// <summary>Nothing to do, or not over yet.</summary>
    Unset = 0,

    /// <summary>Done, or not wanted by the player.</summary>
    Proceed = 1,

    /// <summary>The program isn't looked after in this run, since it is being reviewed or evaluated.</summary>
    Bypass = 2,
    Failed = 3,
}
