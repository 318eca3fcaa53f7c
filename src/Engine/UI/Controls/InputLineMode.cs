namespace Engine.UI.Controls;

public enum InputLineMode
{
    /// <summary>Enter ends the input.</summary>
    SingleLine,

    /// <summary>Long text wraps; enter ends the input.</summary>
    MultiLineSubmit,

    /// <summary>Enter begins a new line.</summary>
    MultiLineNewline,
}
