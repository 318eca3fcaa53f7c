using Engine.Input;
using Engine.Scene.Saving;
using Engine.UI.Elements;
using Engine.UI.Events;
using Engine.UI.Fonts;

namespace Engine.UI.Controls;

public partial class InputField
{
    private const float BlinkSeconds = 0.53f;
    private const float CaretWidth = 2f;

    private readonly TextGenerator _measure = new(); // lays out the whole text, of which the label shows a part
    [Saved]
    private InputCaret? _caretGraphic; // made when it is first needed; a copy of the field has its own
    private string _composition = "";
    private string _shown = ""; // the whole text as it is shown: with stars and what is being composed
    private int _shownStart; // the first unit of it that the label shows
    private float _blinkStart;
    private bool _isCaretLit;

    public override void OnFrame()
    {
        bool isLit = _isFocused && (int)((Clock.UnscaledTime - _blinkStart) / BlinkSeconds) % 2 == 0;
        if (isLit == _isCaretLit)
            return;
        _isCaretLit = isLit;
        if (_caretGraphic.Exists())
            _caretGraphic.SetVerticesDirty();
    }

    /// <summary>Draws caret and selection; called for the mesh of the object behind the text.</summary>
    internal void DrawCaret(UIMesh mesh)
    {
        if (!_isFocused || TextComponent is not { } label)
            return;
        TextSettings settings = label.GetGenerationSettings(label.RectTransform.Rect.Size);
        label.Generator.Generate(label.Content, settings);
        ReadOnlySpan<TextCharacter> characters = label.Generator.Characters;
        ReadOnlySpan<TextLine> lines = label.Generator.Lines;
        if (characters.Length == 0 || lines.Length == 0)
            return;
        float unit = 1f / label.PixelsPerUnit;
        int caret = InShown(_caret) + _composition.Length, anchor = _composition.Length > 0 ? caret : InShown(_anchor);
        int start = Math.Min(caret, anchor) - _shownStart, end = Math.Max(caret, anchor) - _shownStart;
        for (int i = 0; i < lines.Length && start < end; i++)
        {
            int first = Math.Max(start, lines[i].Start);
            int last = Math.Min(end, i + 1 < lines.Length ? lines[i + 1].Start : characters.Length - 1);
            if (first >= last)
                continue;
            float left = characters[first].Position.X, right = characters[last - 1].Position.X + characters[last - 1].Width;
            Rect area = new(left * unit, (lines[i].Top - lines[i].Height) * unit, (right - left) * unit, lines[i].Height * unit);
            mesh.AddRect(area, new(0f, 0f, 1f, 1f), SelectionColor);
        }

        int place = Math.Clamp(caret - _shownStart, 0, characters.Length - 1);
        int line = lines.Length - 1;
        while (line > 0 && lines[line].Start > place)
            line--;
        Vector2 top = new Vector2(characters[place].Position.X, lines[line].Top) * unit;
        float height = lines[line].Height * unit;
        if (_isCaretLit && start == end)
            mesh.AddRect(new(top.X - CaretWidth * 0.5f, top.Y - height, CaretWidth, height), new(0f, 0f, 1f, 1f), CaretColor.A > 0f ? CaretColor : label.Color);
        Vector3 world = label.Transform.TransformPoint(new(top.X, top.Y - height, 0f));
        UserInput.ImeCursorPosition = RectTransform.WorldToScreenPoint(world, label.Canvas?.EventCamera);
    }

    private void FollowComposition()
    {
        if (_composition == UserInput.CompositionText)
            return;
        _composition = UserInput.CompositionText;
        UpdateLabel();
    }

    /// <summary>Shows the part of the text around the caret.</summary>
    private void UpdateLabel()
    {
        if (TextComponent is not { } label || !IsInWorld)
            return;
        if (!_isFocused)
            _composition = "";
        _shown = HidesText ? new string('*', _text.Length) : _text;
        if (_composition.Length > 0)
            _shown = _shown.Insert(_caret, _composition);
        label.RichText = false;
        label.HorizontalOverflow = IsMultiLine ? HorizontalOverflow.Wrap : HorizontalOverflow.Overflow;
        label.VerticalOverflow = VerticalOverflow.Truncate;
        label.Content = VisiblePart(label);
        if (Placeholder is { } placeholder)
            placeholder.Enabled = _shown.Length == 0;
        if (_isFocused && !_caretGraphic.Exists())
            _caretGraphic = InputCaret.Make(this, label);
        if (_caretGraphic.Exists())
            _caretGraphic.SetVerticesDirty();
    }

    private string VisiblePart(Text label)
    {
        Vector2 size = label.RectTransform.Rect.Size;
        TextSettings settings = label.GetGenerationSettings(size) with { VerticalOverflow = VerticalOverflow.Overflow, Alignment = Layout.TextAnchor.UpperLeft };
        _measure.Generate(_shown, settings);
        int caret = _isFocused ? InShown(_caret) + _composition.Length : 0; // without the keyboard a field shows its beginning
        return IsMultiLine ? VisibleLines(caret, size.Y * settings.ScaleFactor) : VisibleCharacters(caret, size.X * settings.ScaleFactor);
    }

    /// <summary>Moves the part that is seen as little as possible, but never leaves room free that text could fill.</summary>
    private string VisibleCharacters(int caret, float width)
    {
        ReadOnlySpan<TextCharacter> characters = _measure.Characters;
        if (characters.Length == 0 || width <= 0f)
            return _shown;
        int last = characters.Length - 1;
        float end = characters[last].Position.X, room = width - CaretWidth;
        _shownStart = Math.Clamp(_shownStart, 0, caret);
        while (_shownStart < caret && characters[caret].Position.X - characters[_shownStart].Position.X > room)
            _shownStart++;
        while (_shownStart > 0 && end - characters[_shownStart - 1].Position.X <= room)
            _shownStart--;
        int stop = last;
        while (stop > _shownStart && characters[stop].Position.X - characters[_shownStart].Position.X > width)
            stop--;
        return _shown[_shownStart..stop];
    }

    private string VisibleLines(int caret, float height)
    {
        ReadOnlySpan<TextLine> lines = _measure.Lines;
        if (lines.Length == 0)
            return _shown;
        int caretLine = LineOf(caret);
        int first = Math.Min(LineOf(_shownStart), caretLine);
        while (first < caretLine && lines[first].Top - lines[caretLine].Top + lines[caretLine].Height > height + 1f)
            first++;
        _shownStart = lines[first].Start;
        return _shown[_shownStart..];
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
    private int InShown(int position) => position > _caret ? position + _composition.Length : position;

    private int LineAbove() => PositionInLine(LineOf(_caret) - 1);

    private int LineBelow() => PositionInLine(LineOf(_caret) + 1);

    /// <summary>The position in another line that lies nearest above or below the caret.</summary>
    private int PositionInLine(int line)
    {
        ReadOnlySpan<TextLine> lines = _measure.Lines;
        if (line < 0)
            return 0;
        if (line >= lines.Length)
            return _text.Length;
        return NearestIn(_measure, line, _measure.Characters[Math.Min(_caret, _measure.Characters.Length - 1)].Position.X);
    }

    /// <summary>The position of the text that a pointer is nearest to.</summary>
    private int PositionAt(PointerEventData data)
    {
        if (TextComponent is not { } label || !label.RectTransform.TryGetLocalPoint(data.Position, data.PressCamera, out Vector2 local))
            return _caret;
        label.Generator.Generate(label.Content, label.GetGenerationSettings(label.RectTransform.Rect.Size));
        ReadOnlySpan<TextLine> lines = label.Generator.Lines;
        if (lines.Length == 0)
            return 0;
        local *= label.PixelsPerUnit;
        int line = 0;
        while (line + 1 < lines.Length && local.Y < lines[line + 1].Top)
            line++;
        return Math.Min(_shownStart + NearestIn(label.Generator, line, local.X), _text.Length);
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
