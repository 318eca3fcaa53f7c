using Engine.Input;
using Engine.UI.Elements;
using Engine.UI.Fonts;

namespace Engine.UI.Controls;

/// <summary>The part of a typed text that its field has room for, and the caret in it.</summary>
internal sealed class TextView(TextEditor editor)
{
    private const float BlinkSeconds = 0.53f;
    private const float CaretWidth = 2f;

    private static readonly Color32 SelectionColor = new(168, 207, 255, 190);

    private readonly TextGenerator _measure = new(); // lays out the whole text, of which the label shows a part
    private readonly List<float> _distances = []; // from its start to each unit; Arabic stands in another order than it is written
    private string _composition = "";
    private string _text = ""; // the whole text as it is shown: with stars and what is being composed
    private float _blinkStart;

    /// <summary>The first unit that is seen, of the text with what is being composed.</summary>
    public int Start { get; set; }

    public bool IsEmpty => _text.Length == 0;

    /// <inheritdoc cref="TextGenerator.IsOutdated"/>
    public bool IsOutdated => _measure.IsOutdated;

    /// <summary>Whether the blinking caret is seen at this moment.</summary>
    public bool IsCaretLit => (int)((Clock.UnscaledTime - _blinkStart) / BlinkSeconds) % 2 == 0;

    /// <summary>What an input method is still composing; true when that has changed.</summary>
    public bool SetComposition(string composition)
    {
        if (_composition == composition)
            return false;
        if (_composition.Length == 0)
            editor.DeleteSelection(); // what is composed takes its place at once
        _composition = composition;
        return true;
    }

    /// <summary>Writes what is still being composed: whoever turns elsewhere has finished it, and who presses Escape gives it up.</summary>
    /// <param name="field">Once it is destroyed, nobody hears of a new text.</param>
    public void FinishWord(Component field)
    {
        _composition = "";
        if (UserInput.TakeComposition() is { Length: > 0 } word && field.Exists() && !UserInput.WentDown(KeyCode.Escape))
            editor.Type(new(KeyCode.None, KeyModifiers.None, word));
    }

    /// <summary>Has the caret seen for a while, since the player moves it.</summary>
    public void ShowCaret() => _blinkStart = Clock.UnscaledTime;

    /// <summary>Finds the part of the text around the caret.</summary>
    /// <param name="hasCaret">Without the keyboard a field shows the beginning.</param>
    public string FindVisible(TextSettings settings, bool hasCaret)
    {
        if (!hasCaret)
            _composition = "";
        _text = editor.HidesText ? new string('*', editor.Text.Length) : editor.Text;
        if (_composition.Length > 0)
            _text = _text.Insert(editor.Caret, editor.HidesText ? new('*', _composition.Length) : _composition);
        _measure.Generate(_text, settings with
        {
            HorizontalOverflow = HorizontalOverflow.Overflow,
            VerticalOverflow = VerticalOverflow.Overflow,
            Alignment = Layout.TextAnchor.UpperLeft,
        });
        int caret = hasCaret ? InText(editor.Caret) + _composition.Length : 0;
        return VisibleCharacters(caret, settings.Extents.X * settings.ScaleFactor);
    }

    /// <summary>Draws caret and selection behind the text.</summary>
    /// <param name="label">Has laid out the visible part.</param>
    /// <param name="unit">The size of one of its pixels.</param>
    /// <returns>The lower and the upper end of the caret.</returns>
    public (Vector2 Foot, Vector2 Head) AddCaret(UIMesh mesh, TextGenerator label, float unit, Color32 caretColor)
    {
        ReadOnlySpan<TextCharacter> characters = label.Characters;
        if (characters.Length == 0 || label.Lines.Length == 0)
            return default;
        float height = label.Lines[0].Height * unit, bottom = label.Lines[0].Top * unit - height;
        int caret = InText(editor.Caret) + _composition.Length, anchor = _composition.Length > 0 ? caret : InText(editor.Anchor);
        int start = Math.Min(caret, anchor) - Start, end = Math.Max(caret, anchor) - Start;
        int first = Math.Max(start, 0), last = Math.Min(end, characters.Length - 1);
        if (first < last)
        {
            float left = float.MaxValue, right = float.MinValue;
            foreach (TextCharacter character in characters[first..last])
                (left, right) = (MathF.Min(left, character.Position.X), MathF.Max(right, character.Position.X + character.Width));
            mesh.AddRect(new(left * unit, bottom, (right - left) * unit, height), new(0f, 0f, 1f, 1f), SelectionColor);
        }
        float x = CaretAt(characters, Math.Clamp(caret - Start, 0, characters.Length - 1)) * unit;
        if (IsCaretLit && start == end)
            mesh.AddRect(new(x - CaretWidth * 0.5f, bottom, CaretWidth, height), new(0f, 0f, 1f, 1f), caretColor);
        return (new(x, bottom), new(x, bottom + height));
    }

    /// <summary>The position of the text that a place in the label is nearest to.</summary>
    /// <param name="label">Has laid out the visible part.</param>
    /// <param name="x">In its pixels.</param>
    public int PositionAt(TextGenerator label, float x)
    {
        ReadOnlySpan<TextCharacter> characters = label.Characters;
        int index = 0;
        float nearest = float.MaxValue;
        for (int i = 0; i < characters.Length; i++)
        {
            // Beside the text one clicks to go on writing, also where its end isn't on the right.
            bool isBeside = i == characters.Length - 1 && x > characters[i].Position.X;
            float distance = isBeside ? 0f : MathF.Abs(CaretAt(characters, i) - x);
            if (distance <= nearest)
                (index, nearest) = (i, distance);
        }
        return Math.Min(Start + index, editor.Text.Length);
    }

    /// <summary>Where the caret stands in front of a character; at the end of the text, behind the one before.</summary>
    private static float CaretAt(ReadOnlySpan<TextCharacter> characters, int index)
    {
        TextCharacter character = characters[index];
        bool isOnRight = character.RunsLeft;
        if (index > 0 && index == characters.Length - 1)
        {
            do
                character = characters[--index];
            while (index > 0 && character.Width == 0f); // an accent has no room of its own
            isOnRight = !character.RunsLeft;
        }
        return isOnRight ? character.Position.X + character.Width : character.Position.X;
    }

    /// <summary>Moves the part that is seen as little as possible, but never leaves room free that text could fill.</summary>
    private string VisibleCharacters(int caret, float width)
    {
        ReadOnlySpan<TextCharacter> characters = _measure.Characters;
        if (characters.Length == 0 || width <= 0f)
            return _text;
        _distances.Clear();
        float distance = 0f;
        foreach (TextCharacter character in characters)
        {
            _distances.Add(distance);
            distance += character.Width;
        }
        int last = characters.Length - 1;
        float room = width - CaretWidth;
        caret = Math.Min(caret, last); // it may stand in what is too long to be laid out
        Start = Math.Clamp(Start, 0, caret);
        while (Start < caret && _distances[caret] - _distances[Start] > room)
            Start++;
        while (Start > 0 && _distances[last] - _distances[Start - 1] <= room)
            Start--;
        int stop = last;
        while (stop > Start && _distances[stop] - _distances[Start] > width)
            stop--;
        return _text[Start..stop];
    }

    /// <summary>The place of a position of the text in what is shown.</summary>
    private int InText(int position) => position > editor.Caret ? position + _composition.Length : position;
}
