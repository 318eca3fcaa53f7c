namespace Client.Chat.Patterns.Rules;

/// <summary>Runs at the end of a captured text, with what its <see cref="PegOpenFunction"/> gave.</summary>
public delegate void PegCloseFunction(ICaptorState state, object? value);
