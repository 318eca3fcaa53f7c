namespace Client.UI;

/// <summary>Holds a value that scripts attach to an object.</summary>
[ForScripts]
public sealed class UIUserData : ScriptComponent
{
    public object? data = 0;

    /// <summary>The text form of the value.</summary>
    public string GetData() => data?.ToString() ?? throw new InvalidOperationException($"{this} holds no value");
}
