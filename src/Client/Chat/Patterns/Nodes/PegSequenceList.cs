/*
 * Reads its parts in a row; later parts add to the start only while the earlier ones may read
 * nothing.
 */
namespace Client.Chat.Patterns.Nodes;

internal class PegSequenceList(PegPattern[] patterns)
    : PegListPattern(patterns, patterns.Select(pattern => pattern.Start).Aggregate((start, next) => start.Then(next)), isSequence: true);
