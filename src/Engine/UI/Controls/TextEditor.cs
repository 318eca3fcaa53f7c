using Engine.Input;

namespace Engine.UI.Controls;

/// <summary>A text that is being typed, with its caret and selection; input fields of all kinds work on one.</summary>
/// <param name="changed">Called after the text has changed by input.</param>
/// <param name="moved">Called when caret or selection have moved, and with each change.</param>
internal sealed class TextEditor(Action changed, Action moved)
{
    private string _textBefore = ""; // as it was when the input began, for giving up

    /// <summary>The text, without what an input method is still composing.</summary>
    public string Text { get; private set; } = "";

    /// <summary>Where the next character goes, counted in UTF-16 units.</summary>
    public int Caret { get; private set; }

    /// <summary>The other end of the selection; where the caret stands when nothing is selected.</summary>
    public int Anchor { get; private set; }

    public bool HasSelection => Caret != Anchor;

    /// <summary>The most characters that fit; 0 for any number.</summary>
    public int CharacterLimit { get; set; }

    /// <summary>Such text can't be copied.</summary>
    public bool HidesText { get; set; }

    /// <summary>Begins the input: from now on escape leads back to this text.</summary>
    public void Begin()
    {
        _textBefore = Text;
        MoveCaret(Text.Length, keepsSelection: false);
    }

    /// <summary>Replaces the text, as far as it fits; false when that is the same as before.</summary>
    public bool SetText(string text)
    {
        text = Cleaned(text);
        if (CharacterLimit > 0)
            text = text.Shortened(CharacterLimit);
        if (Text == text)
            return false;
        Text = text;
        Caret = Math.Min(Caret, text.Length);
        Anchor = Math.Min(Anchor, text.Length);
        moved();
        return true;
    }

    public void SelectAll()
    {
        Anchor = 0;
        MoveCaret(Text.Length, keepsSelection: true);
    }

    public void MoveCaret(int position, bool keepsSelection)
    {
        Caret = Math.Clamp(position, 0, Text.Length);
        if (!keepsSelection)
            Anchor = Caret;
        moved();
    }

    public void DeleteSelection()
    {
        if (HasSelection)
            Insert("");
    }

    /// <summary>Selects what a number of quick clicks on a position stands for: nothing, a word or everything.</summary>
    public void Click(int position, int clickCount, bool keepsSelection)
    {
        if (clickCount == 2)
            SelectWordAt(position);
        else if (clickCount >= 3)
            SelectAll();
        else
            MoveCaret(position, keepsSelection);
    }

    /// <summary>Does what a stroke says.</summary>
    /// <returns>False when it ends the input.</returns>
    public bool Type(KeyStroke stroke)
    {
        if (stroke.Key != KeyCode.None)
            return Press(stroke);
        Insert(stroke.Text);
        return true;
    }

    /// <returns>False when the key ends the input.</returns>
    private bool Press(KeyStroke stroke)
    {
        bool isShortcut = (stroke.Modifiers & (KeyModifiers.Control | KeyModifiers.Command)) != 0;
        bool selects = (stroke.Modifiers & KeyModifiers.Shift) != 0;
        switch (stroke.Key)
        {
            case KeyCode.Backspace:
                Delete(isShortcut ? WordStart(Caret) : Previous(Caret));
                break;
            case KeyCode.Delete:
                Delete(isShortcut ? WordEnd(Caret) : Next(Caret));
                break;
            case KeyCode.Left:
                MoveCaret(HasSelection && !selects ? Math.Min(Caret, Anchor) : isShortcut ? WordStart(Caret) : Previous(Caret), selects);
                break;
            case KeyCode.Right:
                MoveCaret(HasSelection && !selects ? Math.Max(Caret, Anchor) : isShortcut ? WordEnd(Caret) : Next(Caret), selects);
                break;
            case KeyCode.Up or KeyCode.Home:
                MoveCaret(0, selects);
                break;
            case KeyCode.Down or KeyCode.End:
                MoveCaret(Text.Length, selects);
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
            case KeyCode.Return or KeyCode.KeypadEnter:
                return false;
            case KeyCode.Escape:
                if (SetText(_textBefore))
                    changed();
                return false;
        }
        return true;
    }

    private void Copy()
    {
        if (!HidesText && HasSelection)
            Device.Clipboard.Text = Text[Math.Min(Caret, Anchor)..Math.Max(Caret, Anchor)];
    }

    /// <summary>Puts text in the place of the selection.</summary>
    private void Insert(string text)
    {
        (int start, int end) = (Math.Min(Caret, Anchor), Math.Max(Caret, Anchor));
        text = Cleaned(text);
        if (CharacterLimit > 0)
            text = text.Shortened(CharacterLimit - (Text.Length - (end - start)));
        string result = string.Concat(Text.AsSpan(0, start), text, Text.AsSpan(end));
        Caret = Anchor = start + text.Length;
        bool isNew = result != Text;
        Text = result;
        moved();
        if (isNew)
            changed();
    }

    /// <summary>Deletes the selection, or else up to a position.</summary>
    private void Delete(int to)
    {
        if (!HasSelection)
            Anchor = to;
        DeleteSelection();
    }

    /// <summary>The text without what a field can't show.</summary>
    private static string Cleaned(string text) => text.Replace("\r\n", " ").Replace('\r', ' ').Replace('\n', ' ').Replace("\0", "");

    private void SelectWordAt(int position)
    {
        Anchor = position > 0 && position <= Text.Length && IsWordCharacter(position - 1) ? WordStart(position) : position;
        MoveCaret(position < Text.Length && IsWordCharacter(position) ? WordEnd(position, takesSpace: false) : position, keepsSelection: true);
    }

    /// <summary>One character back; the two units of a rare one stay together.</summary>
    private int Previous(int position)
        => position > 1 && char.IsSurrogatePair(Text[position - 2], Text[position - 1]) ? position - 2 : Math.Max(position - 1, 0);

    private int Next(int position)
        => position + 1 < Text.Length && char.IsSurrogatePair(Text[position], Text[position + 1]) ? position + 2 : Math.Min(position + 1, Text.Length);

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
        while (position < Text.Length && IsWordCharacter(position))
            position++;
        while (takesSpace && position < Text.Length && !IsWordCharacter(position))
            position++;
        return position;
    }

    private bool IsWordCharacter(int index) => char.IsLetterOrDigit(Text[index]) || Text[index] == '_';
}
