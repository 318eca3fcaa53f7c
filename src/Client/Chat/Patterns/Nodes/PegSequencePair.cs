/*
 * Reads two patterns in a row, the second from where the first ended.
 */
namespace Client.Chat.Patterns.Nodes;

internal sealed class PegSequencePair(PegPattern first, PegPattern second) : PegSequenceList([first, second]);
