/*
 * Tries alternatives in order; it may begin with whatever one of them may.
 */
namespace Client.Chat.Patterns.Nodes;

internal class PegChoiceList(PegPattern[] patterns)
    : PegListPattern(patterns, patterns.Select(pattern => pattern.Start).Aggregate((start, other) => start | other), isSequence: false);
