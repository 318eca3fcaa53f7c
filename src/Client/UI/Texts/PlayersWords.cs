namespace Client.UI.Texts;

/// <summary>Marks a text that a player has written, such as a name: <see cref="Translation"/> leaves it as it is.</summary>
[ForScripts]
public sealed class PlayersWords : ScriptComponent;
