/*
 * Lets a plain function decide whether a matched pattern counts.
 */
namespace Client.Chat.Patterns.Rules;

public sealed class PegDelegateJudger(PegJudgeFunction judge) : IMatchTimeJudger
{
    public bool IsMatch(ICaptorState state) => judge(state);
}
