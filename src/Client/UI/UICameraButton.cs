namespace Client.UI;

/// <summary>Marks a button for scripts and templates.</summary>
public sealed class UICameraButton : ScriptComponent;
