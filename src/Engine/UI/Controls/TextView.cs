using Engine.UI.Elements;
using Engine.UI.Fonts;

namespace Engine.UI.Controls;

/// <summary>The part of a typed text that its field has room for, and the caret in it.</summary>
internal sealed class TextView(TextEditor editor)
{
    private const float BlinkSeconds = 0.53f;
    private const float CaretWidth = 2f;

    private readonly TextGenerator _measure = new(); // lays out the whole text, of which the label shows a part
    private string _composition = "";
    private string _text = ""; // the whole text as it is shown: with stars and what is being composed
    private float _blinkStart;

    /// <summary>The first unit that is seen, of the text with what is being composed.</summary>
    public int Start { get; set; }

    public bool IsEmpty => _text.Length == 0;

    /// <summary>Whether the blinking caret is seen at this moment.</summary>
    public bool IsCaretLit => (int)((Clock.UnscaledTime - _blinkStart) / BlinkSeconds) % 2 == 0;

    /// <summary>What an input method is still composing; true when that has changed.</summary>
    public bool SetComposition(string composition)
    {
        if (_composition == composition)
            return false;
        _composition = composition;
        return true;
    }

    /// <summary>Has the caret seen for a while, since the player moves it.</summary>
    public void ShowCaret() => _blinkStart = Clock.UnscaledTime;

    /// <summary>Finds the part of the text around the caret.</summary>
    /// <param name="settings">How the label draws it.</param>
    /// <param name="hasCaret">Without the keyboard a field shows the beginning.</param>
    public string FindVisible(TextSettings settings, bool hasCaret)
    {
        if (!hasCaret)
            _composition = "";
        _text = editor.HidesText ? new string('*', editor.Text.Length) : editor.Text;
        if (_composition.Length > 0)
            _text = _text.Insert(editor.Caret, _composition);
        _measure.Generate(_text, settings with { VerticalOverflow = VerticalOverflow.Overflow, Alignment = Layout.TextAnchor.UpperLeft });
        int caret = hasCaret ? InText(editor.Caret) + _composition.Length : 0;
        Vector2 size = settings.Extents * settings.ScaleFactor;
        return editor.IsMultiLine ? VisibleLines(caret, size.Y) : VisibleCharacters(caret, size.X);
    }

    /// <summary>Draws caret and selection behind the text.</summary>
    /// <param name="label">Has laid out the visible part.</param>
    /// <param name="unit">The size of one of its pixels.</param>
    /// <returns>The lower end of the caret.</returns>
    public Vector2 AddCaret(UIMesh mesh, TextGenerator label, float unit, Color32 caretColor, Color32 selectionColor)
    {
        ReadOnlySpan<TextCharacter> characters = label.Characters;
        ReadOnlySpan<TextLine> lines = label.Lines;
        if (characters.Length == 0 || lines.Length == 0)
            return default;
        int caret = InText(editor.Caret) + _composition.Length, anchor = _composition.Length > 0 ? caret : InText(editor.Anchor);
        int start = Math.Min(caret, anchor) - Start, end = Math.Max(caret, anchor) - Start;
        for (int i = 0; i < lines.Length && start < end; i++)
        {
            int first = Math.Max(start, lines[i].Start);
            int last = Math.Min(end, i + 1 < lines.Length ? lines[i + 1].Start : characters.Length - 1);
            if (first >= last)
                continue;
            float left = characters[first].Position.X, right = characters[last - 1].Position.X + characters[last - 1].Width;
            Rect area = new(left * unit, (lines[i].Top - lines[i].Height) * unit, (right - left) * unit, lines[i].Height * unit);
            mesh.AddRect(area, new(0f, 0f, 1f, 1f), selectionColor);
        }

        int place = Math.Clamp(caret - Start, 0, characters.Length - 1);
        int line = lines.Length - 1;
        while (line > 0 && lines[line].Start > place)
            line--;
        Vector2 foot = new Vector2(characters[place].Position.X, lines[line].Top - lines[line].Height) * unit;
        if (IsCaretLit && start == end)
            mesh.AddRect(new(foot.X - CaretWidth * 0.5f, foot.Y, CaretWidth, lines[line].Height * unit), new(0f, 0f, 1f, 1f), caretColor);
        return foot;
    }

    public int PositionAbove(int position) => PositionInLine(LineOf(position) - 1, position);

    public int PositionBelow(int position) => PositionInLine(LineOf(position) + 1, position);

    /// <summary>The position of the text that a point of the label is nearest to.</summary>
    /// <param name="label">Has laid out the visible part.</param>
    /// <param name="point">In its pixels.</param>
    public int PositionAt(TextGenerator label, Vector2 point)
    {
        ReadOnlySpan<TextLine> lines = label.Lines;
        if (lines.Length == 0)
            return 0;
        int line = 0;
        while (line + 1 < lines.Length && point.Y < lines[line + 1].Top)
            line++;
        return Math.Min(Start + NearestIn(label, line, point.X), editor.Text.Length);
    }

    /// <summary>Moves the part that is seen as little as possible, but never leaves room free that text could fill.</summary>
    private string VisibleCharacters(int caret, float width)
    {
        ReadOnlySpan<TextCharacter> characters = _measure.Characters;
        if (characters.Length == 0 || width <= 0f)
            return _text;
        int last = characters.Length - 1;
        float end = characters[last].Position.X, room = width - CaretWidth;
        caret = Math.Min(caret, last); // it may stand in what is too long to be laid out
        Start = Math.Clamp(Start, 0, caret);
        while (Start < caret && characters[caret].Position.X - characters[Start].Position.X > room)
            Start++;
        while (Start > 0 && end - characters[Start - 1].Position.X <= room)
            Start--;
        int stop = last;
        while (stop > Start && characters[stop].Position.X - characters[Start].Position.X > width)
            stop--;
        return _text[Start..stop];
    }

    private string VisibleLines(int caret, float height)
    {
        ReadOnlySpan<TextLine> lines = _measure.Lines;
        if (lines.Length == 0)
            return _text;
        int caretLine = LineOf(caret);
        int first = Math.Min(LineOf(Start), caretLine);
        while (first < caretLine && lines[first].Top - lines[caretLine].Top + lines[caretLine].Height > height + 1f)
            first++;
        Start = lines[first].Start;
        return _text[Start..];
    }

    private int LineOf(int position)
    {
        ReadOnlySpan<TextLine> lines = _measure.Lines;
        int line = lines.Length - 1;
        while (line > 0 && lines[line].Start > position)
            line--;
        return Math.Max(line, 0);
    }

    /// <summary>The place of a position of the text in what is shown.</summary>
    private int InText(int position) => position > editor.Caret ? position + _composition.Length : position;

    /// <summary>The position in another line that lies nearest above or below one.</summary>
    private int PositionInLine(int line, int position)
    {
        if (line < 0)
            return 0;
        if (line >= _measure.Lines.Length)
            return editor.Text.Length;
        return NearestIn(_measure, line, _measure.Characters[Math.Min(position, _measure.Characters.Length - 1)].Position.X);
    }

    private static int NearestIn(TextGenerator generator, int line, float x)
    {
        ReadOnlySpan<TextCharacter> characters = generator.Characters;
        ReadOnlySpan<TextLine> lines = generator.Lines;
        int end = line + 1 < lines.Length ? lines[line + 1].Start - 1 : characters.Length - 1;
        for (int i = lines[line].Start; i < end; i++)
        {
            if (x < characters[i].Position.X + characters[i].Width / 2f)
                return i;
        }
        return end;
    }
}
