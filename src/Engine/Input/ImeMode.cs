namespace Engine.Input;

/// <summary>When an input method may compose text, as for Chinese. The numbers are those that scripts see.</summary>
public enum ImeMode
{
    /// <summary>While a text field has the focus.</summary>
    Auto = 0,
    On = 1,
    Off = 2,
}
