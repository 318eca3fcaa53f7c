using System.Text;

namespace Client.UI.Texts.Lines;

/// <summary>Wraps a text: writes it character by character and puts a soft break into it wherever a line is full.</summary>
/// <remarks>Spaces stay at the end of the line that they follow and don't count at the beginning of the next one.</remarks>
internal struct LineWrapper(StringBuilder output, int maxWidth)
{
    /// <summary>Ends a line, but isn't the author's own line feed.</summary>
    public const char SoftBreak = '\v';

    private const char FirstWide = '\u2E80';
    private const string NotAtEnd = "‘“「《（";
    private const string NotAtStart = "’”」》），。：；、？！";

    private int _breakIndex = -1; // where the line may end
    private int _breakWidth; // up to there
    private int _width;
    private char _before = '\n';
    private bool _isAtBreak; // only spaces came since the place where the line may end
    private bool _isAfterBreak; // only spaces came since the line began

    public void Add(char character, int advance)
    {
        bool isSpace = character == ' ';
        bool staysAfterBreak = _isAfterBreak && isSpace;
        _isAtBreak &= isSpace;
        if (character == '\n')
        {
            output.Append(character);
            (_breakIndex, _width, _isAfterBreak, _before) = (-1, 0, false, character);
            return;
        }
        if (staysAfterBreak)
        {
            output.Append(character);
            _before = character;
            return;
        }
        if (_width != 0 && IsBreakAllowed(_before, character))
            (_breakIndex, _breakWidth, _isAtBreak) = (output.Length, _width, true);
        _before = character;
        _isAfterBreak = false;
        int width = _width + advance;
        if (isSpace && _isAtBreak)
        {
            output.Append(character);
            _breakIndex++;
            _breakWidth = _width = width;
            return;
        }
        if (width > maxWidth && _breakIndex >= 0 && advance > 0)
        {
            output.Insert(_breakIndex, SoftBreak);
            _width = Math.Max(_width - _breakWidth, 0);
            width = _width + advance;
            (_isAfterBreak, _breakIndex) = (_isAtBreak, -1);
        }
        if (width > maxWidth && _width != 0)
        {
            output.Append(SoftBreak);
            width = isSpace ? _width : advance;
            _isAfterBreak = isSpace;
        }
        output.Append(character);
        _width = width;
    }

    private static bool IsBreakAllowed(char before, char after) => before < FirstWide && after < FirstWide
        ? before == ' ' || after == ' '
        : !NotAtEnd.Contains(before) && !NotAtStart.Contains(after);
}
