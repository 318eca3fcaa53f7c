namespace Client.Drama;

public enum WEventState
{
    /// <summary>Until the event above has finished.</summary>
    Sleeping,

    /// <summary>Counts down its delay.</summary>
    Waiting,

    Running,
    Finished,
}
