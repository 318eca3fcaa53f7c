using Client.UI.Hud;

namespace Client.Actors;

/// <summary>The texts over an actor's head.</summary>
public sealed partial class VXObjectComponent
{
    private static readonly PerWorld<bool> ShowsTexts = new(static () => true);

    /// <summary>Off: no actor shows new texts.</summary>
    public static bool EnableHudText { get => ShowsTexts.Value; set => ShowsTexts.Value = value; }

    /// <inheritdoc cref="HUDText2.Add(string, string, int, float, Vector3, bool, bool)"/>
    public void SetHudTextString(string text, string fontName, int fontSize, float duration, Vector3 velocity, bool gravity, bool placeAtOffset)
    {
        if (EnableHudText)
            GameObject.GetOrAddComponent<VXPateTextComponent>().SetHudTextString2(text, fontName, fontSize, duration, velocity, gravity, placeAtOffset);
    }

    internal void SetUHudTextString(in CombatText text)
    {
        if (EnableHudText)
            GameObject.GetOrAddComponent<EUIPateTextComponent>().SetHudTextString3(text);
    }
}
