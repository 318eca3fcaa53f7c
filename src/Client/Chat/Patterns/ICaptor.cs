namespace Client.Chat.Patterns;

/// <summary>Sees the texts that a pattern has matched.</summary>
public interface ICaptor
{
    /// <summary>Runs at the beginning of a text. The result is the <see cref="ICaptorState.Environment"/> of the captures inside it.</summary>
    object? PreProcess(ICaptorState state);

    /// <summary>Runs at the end of a text, with what <see cref="PreProcess"/> gave for it.</summary>
    void PostProcess(ICaptorState state, object? value);
}
