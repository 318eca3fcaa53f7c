namespace Client.Chat.Patterns;

/// <summary>Says whether a pattern that has matched is to count as matched.</summary>
public interface IMatchTimeJudger
{
    bool IsMatch(ICaptorState state);
}
