namespace Client.Update.Program;

/// <summary>Takes the result of a step of the update: whoever starts the step hands one over and reads it at the end.</summary>
public sealed class StepResult<T>
{
    public T? value;

    /// <summary>Why the step has failed, for the player; none when the step has nothing of its own to say.</summary>
    public string? reason;
}
