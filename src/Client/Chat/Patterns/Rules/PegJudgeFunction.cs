namespace Client.Chat.Patterns.Rules;

/// <summary>Says whether a pattern that has matched is to count as matched.</summary>
public delegate bool PegJudgeFunction(ICaptorState state);
