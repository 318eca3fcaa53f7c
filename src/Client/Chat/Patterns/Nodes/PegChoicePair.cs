/*
 * Chooses between two patterns; the second counts only where the first fails.
 */
namespace Client.Chat.Patterns.Nodes;

internal sealed class PegChoicePair(PegPattern first, PegPattern second) : PegChoiceList([first, second]);
