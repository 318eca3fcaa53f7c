namespace Engine.Animation;

/// <summary>A moment in a clip at which a method of the model's components is called by its name.</summary>
[ForScripts]
public sealed class ClipEvent
{
    /// <summary>Seconds from the clip's start.</summary>
    public float Time;

    /// <summary>A public method with one argument.</summary>
    public string Method = "";

    /// <summary>The argument: this text, unless there is a number.</summary>
    public string Text = "";

    public int? Number;

    internal object Argument => Number is { } number ? number : Text;
}
