namespace Client.Chat.Patterns.Rules;

/// <summary>Runs at the beginning of a captured text, and gives the environment of the captures inside it.</summary>
public delegate object? PegOpenFunction(ICaptorState state);
