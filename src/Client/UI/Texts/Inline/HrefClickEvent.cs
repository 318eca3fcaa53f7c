using Engine.UI.Events;

namespace Client.UI.Texts.Inline;

/// <summary>Brings the text of a link that was clicked.</summary>
[ForScripts]
public sealed class HrefClickEvent : UIEvent<string>;
