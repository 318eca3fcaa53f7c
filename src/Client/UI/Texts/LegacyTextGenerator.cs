namespace Client.UI.Texts;

/// <summary>A mark on texts of old panels; it does nothing.</summary>
public sealed class LegacyTextGenerator : ScriptComponent;
