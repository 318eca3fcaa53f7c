using Engine.WKit.Widgets;

namespace Client.UI.Hud;

/// <summary>Shows texts of the toolkit over an actor's head, which follow it.</summary>
[ForScripts]
public sealed class VXPateTextComponent : OverheadTexts<HUDText2>
{
    private protected override HudHolders<HUDText2> MakeHolders() => new("HUDText2");

    protected override Vector3 Position => Transform.Position + delatPos;

    /// <inheritdoc cref="HUDText2.Add(string, string, int, float, Vector3, bool, bool)"/>
    [NotForScripts]
    public void SetHudTextString2(string text, string fontName, int fontSize, float duration, Vector3 velocity, bool gravity, bool placeAtOffset)
        => Borrow()?.Add(text, fontName, fontSize, duration, velocity, gravity, placeAtOffset);

    /// <inheritdoc cref="HUDText2.Add(string, WKAtlas, string, FileAsset, int, bool, bool, float, Vector3, AnimationCurve, AnimationCurve, HUDTextFinishCallback)"/>
    [NotForScripts]
    public void SetHudTextString2(
        string text, WKAtlas atlas, string spriteName, Engine.Assets.FileAsset? fontData, int fontSize, bool gravity, bool placeAtOffset, float duration,
        Vector3 velocity, AnimationCurve? alphaCurve = null, AnimationCurve? scaleCurve = null, HUDTextFinishCallback? finishCallback = null)
        => Borrow()?.Add(
            text, atlas, spriteName, fontData, fontSize, gravity, placeAtOffset, duration, velocity, alphaCurve, scaleCurve, finishCallback);
}
