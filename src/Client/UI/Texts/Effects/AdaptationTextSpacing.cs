using Engine.UI.Elements;

namespace Client.UI.Texts.Effects;

/// <summary>Moves characters apart; each line stays where the text's alignment holds it.</summary>
public sealed class AdaptationTextSpacing : LetterSpacing
{
    public float Spacing = 1f;

    protected override float Distance => Spacing;

    protected override float StepsOf(int index, int length, Text text, bool isOnlyLine)
    {
        int steps = isOnlyLine ? length : length - 1; // layouts were made with a single line that stands a little further left
        return index - (int)text.Alignment % 3 * 0.5f * steps;
    }
}
