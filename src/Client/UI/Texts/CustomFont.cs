using Engine.UI.Fonts;

namespace Client.UI.Texts;

/// <summary>Carries a font in an object that can be loaded.</summary>
[ForScripts]
public sealed class CustomFont : ScriptComponent
{
    public Font? font;
}
