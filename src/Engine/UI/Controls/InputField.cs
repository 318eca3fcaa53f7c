using Engine.Input;
using Engine.Scene.Saving;
using Engine.UI.Elements;
using Engine.UI.Events;

namespace Engine.UI.Controls;

/// <summary>Takes text from the keyboard, with selection, clipboard and input methods.</summary>
public partial class InputField : Selectable, IUpdateSelected, IDrag, ISubmit
{
    private string _text = "";
    private string _textBefore = ""; // as it was when the input began, for giving up
    private int _caret, _anchor; // the selection lies between them
    private bool _isFocused;
    private Text? _textComponent;
    private Graphic? _placeholder;

    /// <remarks>Saved before the text, which would lose its lines otherwise.</remarks>
    [Saved]
    public InputLineMode LineMode
    {
        get;
        set
        {
            field = value;
            UpdateLabel();
        }
    }

    /// <summary>The text, without what an input method is still composing.</summary>
    [Saved]
    public string Text
    {
        get => _text;
        set => SetText(value ?? "", notify: true);
    }

    /// <summary>Shows the text.</summary>
    [Saved]
    public Text? TextComponent
    {
        get => _textComponent.Exists() ? _textComponent : null;
        set
        {
            _textComponent = value;
            UpdateLabel();
        }
    }

    /// <summary>Is seen while there is no text.</summary>
    [Saved]
    public Graphic? Placeholder
    {
        get => _placeholder.Exists() ? _placeholder : null;
        set
        {
            _placeholder = value;
            UpdateLabel();
        }
    }

    /// <summary>The most characters that fit; 0 for any number.</summary>
    [Saved]
    public int CharacterLimit { get; set; }

    /// <summary>Shows stars, for passwords. Such text can't be copied.</summary>
    [Saved]
    public bool HidesText
    {
        get;
        set
        {
            field = value;
            UpdateLabel();
        }
    }

    [Saved]
    public bool ReadOnly { get; set; }

    /// <summary>A colour without alpha stands for that of the text.</summary>
    [Saved]
    public Color CaretColor { get; set; } = Color.Clear;

    [Saved]
    public Color SelectionColor { get; set; } = new(0.66f, 0.81f, 1f, 0.75f);

    /// <summary>Raised with the new text at each change.</summary>
    [Saved]
    public UIEvent<string> OnValueChanged { get; set; } = new();

    /// <summary>Raised with the text when the input ends, however it does.</summary>
    [Saved]
    public UIEvent<string> OnEndEdit { get; set; } = new();

    /// <summary>Whether the keyboard belongs to this field.</summary>
    public bool IsFocused => _isFocused;

    /// <summary>Where the next character goes, counted in UTF-16 units.</summary>
    public int CaretPosition
    {
        get => _caret;
        set => MoveCaret(value, keepsSelection: false);
    }

    /// <summary>The other end of the selection; where the caret stands when nothing is selected.</summary>
    public int SelectionAnchor
    {
        get => _anchor;
        set
        {
            _anchor = Math.Clamp(value, 0, _text.Length);
            UpdateLabel();
        }
    }

    public string SelectedText => _text[Math.Min(_caret, _anchor)..Math.Max(_caret, _anchor)];

    private bool IsMultiLine => LineMode != InputLineMode.SingleLine;

    /// <summary>Sets the text without raising the event.</summary>
    public void SetTextWithoutNotify(string text) => SetText(text, notify: false);

    /// <summary>Gives the keyboard to this field.</summary>
    public void Activate()
    {
        if (_isFocused || !IsActive || !IsInteractable())
            return;
        if (EventSystem.Current is { } events && events.SelectedObject != GameObject)
        {
            events.Select(GameObject); // comes back here
            return;
        }
        _isFocused = true;
        _textBefore = _text;
        MoveCaret(_text.Length, keepsSelection: false);
        UserInput.IsTyping = !ReadOnly;
    }

    /// <summary>Ends the input.</summary>
    public void Deactivate()
    {
        if (!_isFocused)
            return;
        _isFocused = false;
        UserInput.IsTyping = false;
        _anchor = _caret;
        UpdateLabel();
        OnEndEdit.Invoke(_text);
    }

    public void SelectAll()
    {
        _anchor = 0;
        MoveCaret(_text.Length, keepsSelection: true);
    }

    public override void OnEnable()
    {
        base.OnEnable();
        UpdateLabel();
    }

    public override void OnDisable()
    {
        Deactivate();
        base.OnDisable();
    }

    public override void OnRectChanged()
    {
        base.OnRectChanged();
        UpdateLabel();
    }

    public override void OnSelect(BaseEventData data)
    {
        base.OnSelect(data);
        Activate();
    }

    public override void OnDeselect(BaseEventData data)
    {
        Deactivate();
        base.OnDeselect(data);
    }

    public override void OnPointerDown(PointerEventData data)
    {
        bool wasFocused = _isFocused;
        (int position, int shownStart) = (PositionAt(data), _shownStart); // as it is seen: the focus goes to the end of the text
        base.OnPointerDown(data);
        if (data.Button != PointerButton.Left)
            return;
        Activate();
        if (!_isFocused)
            return;
        _shownStart = shownStart;
        if (data.ClickCount == 2)
            SelectWordAt(position);
        else if (data.ClickCount >= 3)
            SelectAll();
        else
            MoveCaret(position, keepsSelection: wasFocused && (UserInput.Modifiers & KeyModifiers.Shift) != 0);
    }

    public virtual void OnDrag(PointerEventData data)
    {
        if (_isFocused && data.Button == PointerButton.Left)
            MoveCaret(PositionAt(data), keepsSelection: true);
    }

    public virtual void OnSubmit(BaseEventData data) => Activate();

    /// <summary>Types what came from the keyboard.</summary>
    public virtual void OnUpdateSelected(BaseEventData data)
    {
        if (!_isFocused)
            return;
        data.Use(); // the keys are for the text, not for moving on
        foreach (KeyStroke stroke in UserInput.KeyStrokes)
        {
            if (stroke.Key == KeyCode.None)
                Insert(stroke.Text);
            else
                Press(stroke);
            if (!_isFocused)
                return;
        }
        FollowComposition();
    }

    private void SetText(string text, bool notify)
    {
        text = Cleaned(text);
        if (CharacterLimit > 0)
            text = Shortened(text, CharacterLimit);
        if (_text == text)
            return;
        _text = text;
        _caret = Math.Min(_caret, text.Length);
        _anchor = Math.Min(_anchor, text.Length);
        UpdateLabel();
        if (notify && IsInWorld)
            OnValueChanged.Invoke(text);
    }

    /// <summary>The text without what a field can't show.</summary>
    private string Cleaned(string text)
    {
        text = text.Replace("\r\n", "\n").Replace('\r', '\n').Replace("\0", "");
        return LineMode == InputLineMode.MultiLineNewline ? text : text.Replace('\n', ' ');
    }

    /// <summary>As much of the text as fits, without half a character at its end.</summary>
    private static string Shortened(string text, int room)
        => text.Length <= room ? text : text[..(room > 0 && char.IsHighSurrogate(text[room - 1]) ? room - 1 : room)];

    private void Press(KeyStroke stroke)
    {
        bool isShortcut = (stroke.Modifiers & (KeyModifiers.Control | KeyModifiers.Command)) != 0;
        bool selects = (stroke.Modifiers & KeyModifiers.Shift) != 0;
        switch (stroke.Key)
        {
            case KeyCode.Backspace:
                Delete(isShortcut ? WordStart(_caret) : Previous(_caret));
                break;
            case KeyCode.Delete:
                Delete(isShortcut ? WordEnd(_caret) : Next(_caret));
                break;
            case KeyCode.Left:
                MoveCaret(_caret != _anchor && !selects ? Math.Min(_caret, _anchor) : isShortcut ? WordStart(_caret) : Previous(_caret), selects);
                break;
            case KeyCode.Right:
                MoveCaret(_caret != _anchor && !selects ? Math.Max(_caret, _anchor) : isShortcut ? WordEnd(_caret) : Next(_caret), selects);
                break;
            case KeyCode.Up:
                MoveCaret(IsMultiLine ? LineAbove() : 0, selects);
                break;
            case KeyCode.Down:
                MoveCaret(IsMultiLine ? LineBelow() : _text.Length, selects);
                break;
            case KeyCode.Home:
                MoveCaret(isShortcut ? 0 : _text.LastIndexOf('\n', Math.Max(_caret - 1, 0), Math.Max(_caret, 0)) + 1, selects);
                break;
            case KeyCode.End:
                int end = _text.IndexOf('\n', _caret);
                MoveCaret(isShortcut || end < 0 ? _text.Length : end, selects);
                break;
            case KeyCode.A when isShortcut:
                SelectAll();
                break;
            case KeyCode.C when isShortcut:
                Copy();
                break;
            case KeyCode.X when isShortcut:
                Copy();
                Insert("");
                break;
            case KeyCode.V when isShortcut:
                Insert(Device.Clipboard.Text);
                break;
            case KeyCode.Return or KeyCode.KeypadEnter when LineMode == InputLineMode.MultiLineNewline:
                Insert("\n");
                break;
            case KeyCode.Return or KeyCode.KeypadEnter:
                Deactivate();
                break;
            case KeyCode.Escape:
                if (!ReadOnly)
                    SetText(_textBefore, notify: true);
                Deactivate();
                break;
        }
    }

    private void Copy()
    {
        if (!HidesText && _caret != _anchor)
            Device.Clipboard.Text = SelectedText;
    }

    /// <summary>Puts text in the place of the selection.</summary>
    private void Insert(string text)
    {
        if (ReadOnly)
            return;
        (int start, int end) = (Math.Min(_caret, _anchor), Math.Max(_caret, _anchor));
        text = Cleaned(text);
        if (CharacterLimit > 0)
            text = Shortened(text, Math.Max(CharacterLimit - (_text.Length - (end - start)), 0));
        string changed = string.Concat(_text.AsSpan(0, start), text, _text.AsSpan(end));
        _caret = _anchor = start + text.Length;
        if (changed == _text)
            UpdateLabel();
        else
        {
            _text = changed;
            UpdateLabel();
            OnValueChanged.Invoke(_text);
        }
    }

    /// <summary>Deletes the selection, or else up to a position.</summary>
    private void Delete(int to)
    {
        if (ReadOnly)
            return;
        if (_caret == _anchor)
            _anchor = to;
        if (_caret != _anchor)
            Insert("");
    }

    private void MoveCaret(int position, bool keepsSelection)
    {
        _caret = Math.Clamp(position, 0, _text.Length);
        if (!keepsSelection)
            _anchor = _caret;
        _blinkStart = Clock.UnscaledTime;
        UpdateLabel();
    }

    private void SelectWordAt(int position)
    {
        _anchor = position > 0 && position <= _text.Length && IsWordCharacter(position - 1) ? WordStart(position) : position;
        MoveCaret(position < _text.Length && IsWordCharacter(position) ? WordEnd(position, takesSpace: false) : position, keepsSelection: true);
    }

    /// <summary>One character back; the two units of a rare one stay together.</summary>
    private int Previous(int position)
        => position > 1 && char.IsSurrogatePair(_text[position - 2], _text[position - 1]) ? position - 2 : Math.Max(position - 1, 0);

    private int Next(int position)
        => position + 1 < _text.Length && char.IsSurrogatePair(_text[position], _text[position + 1]) ? position + 2 : Math.Min(position + 1, _text.Length);

    private int WordStart(int position)
    {
        while (position > 0 && !IsWordCharacter(position - 1))
            position--;
        while (position > 0 && IsWordCharacter(position - 1))
            position--;
        return position;
    }

    private int WordEnd(int position, bool takesSpace = true)
    {
        while (position < _text.Length && IsWordCharacter(position))
            position++;
        while (takesSpace && position < _text.Length && !IsWordCharacter(position))
            position++;
        return position;
    }

    private bool IsWordCharacter(int index) => char.IsLetterOrDigit(_text[index]) || _text[index] == '_';
}
