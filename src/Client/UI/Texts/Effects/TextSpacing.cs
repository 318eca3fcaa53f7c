using Engine.UI.Elements;

namespace Client.UI.Texts.Effects;

/// <summary>Moves characters apart; the first one of each line keeps its place.</summary>
public sealed class TextSpacing : LetterSpacing
{
    [Saved] private float _textSpacing = 1f;

    protected override float Distance => _textSpacing;

    protected override float StepsOf(int index, int length, Text text, bool isOnlyLine) => index;
}
