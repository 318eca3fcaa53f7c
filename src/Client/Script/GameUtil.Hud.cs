using Client.Actors;
using Client.Lua;
using Client.UI.Hud;

namespace Client.Script;

/// <summary>Texts over the actors' heads, and what they are shown with.</summary>
public static partial class GameUtil
{
    /// <summary>Loads a font of the toolkit for <see cref="SetHudText"/>.</summary>
    [ScriptFunction]
    public static void PreloadHUDFont(string name, string path) => HUDText2.CreateWKitFont(name, path);

    /// <summary>Loads a font for the combat texts of a canvas.</summary>
    [ScriptFunction(ErrorName = nameof(PreloadHUDFont))]
    public static void PreloadUHUDFont(string name, string path) => HUDText4.CreateEUIFont(name, path);

    /// <summary>Loads a picture for the combat texts of a canvas, from the file of its list.</summary>
    [ScriptFunction]
    public static void PreloadUHUDSprite(string name, string path) => HUDText4.AddEffectSprite(name, path);

    /// <summary>Loads a movement for texts of a canvas.</summary>
    [ScriptFunction]
    public static void PreloadUHUDAnim(string name, string path) => HUDText3.AddAnimClip(name, path);

    /// <summary>Chooses whether actors show new texts.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void EnableHudText(bool isOn) => VXObjectComponent.EnableHudText = isOn;

    /// <summary>Shows a text over an actor.</summary>
    /// <param name="actor">Whose text it is.</param>
    /// <param name="text">The text.</param>
    /// <param name="font">The name of a loaded font.</param>
    /// <param name="size">The font's size.</param>
    /// <param name="seconds">How long it stays.</param>
    /// <param name="velocity">Its way a second.</param>
    /// <param name="hasGravity">Whether it falls back.</param>
    /// <param name="standsAlone">Whether it keeps to its own place; else it is part of a column with the actor's other texts.</param>
    [ScriptFunction]
    public static void SetHudText(
        VXObjectComponent actor, string text, string font, int size, float seconds,
        [ArgumentError("SetHudText: param 6 must be Vector3")] Vector3 velocity, bool hasGravity, bool standsAlone)
        => actor.SetHudTextString(text, font, size, seconds, velocity, hasGravity, standsAlone);

    /// <summary>Shows a combat text where an actor stands.</summary>
    /// <param name="actor">Whose text it is.</param>
    /// <param name="text">The text.</param>
    /// <param name="font">The name of a loaded font.</param>
    /// <param name="size">The font's size.</param>
    /// <param name="seconds">How long it stays.</param>
    /// <param name="velocityX">Its way a second.</param>
    /// <param name="velocityY">Its way a second.</param>
    /// <param name="hasGravity">Whether it falls back.</param>
    /// <param name="sprite">The name of a picture beside it.</param>
    /// <param name="isCrit">Whether that is the one of a critical hit.</param>
    /// <param name="x">Its place.</param>
    /// <param name="y">Its place.</param>
    /// <param name="peakScale">Its largest scale.</param>
    /// <param name="growTime">Seconds until then.</param>
    /// <param name="shrinkTime">Seconds until the end of the pulse.</param>
    /// <param name="fadeTime">Seconds until the end of the fading.</param>
    /// <param name="topR">The colour at the top.</param>
    /// <param name="topG">The colour at the top.</param>
    /// <param name="topB">The colour at the top.</param>
    /// <param name="topA">The colour at the top.</param>
    /// <param name="bottomR">The colour at the bottom.</param>
    /// <param name="bottomG">The colour at the bottom.</param>
    /// <param name="bottomB">The colour at the bottom.</param>
    /// <param name="bottomA">The colour at the bottom.</param>
    /// <param name="maxCount">How many texts the actor shows at most.</param>
    [ScriptFunction(ErrorName = nameof(SetHudText))]
    public static void SetUHudText(
        VXObjectComponent actor, string text, string font, int size, float seconds, float velocityX,
        [ArgumentError("SetHudText: param 7 must be boolean")] float velocityY, // scripts know the message
        [ArgumentError("SetHudText: param 8 must be boolean")] bool hasGravity, string sprite,
        [ArgumentError("SetHudText: param 10 must be boolean")] bool isCrit, float x, float y,
        float peakScale, float growTime, float shrinkTime, float fadeTime,
        float topR, float topG, float topB, float topA, float bottomR, float bottomG, float bottomB, float bottomA, int maxCount = 0)
        => actor.SetUHudTextString(new()
        {
            Text = text,
            FontName = font,
            FontSize = size,
            Duration = seconds,
            Velocity = new(velocityX, velocityY),
            HasGravity = hasGravity,
            SpriteName = sprite,
            IsCrit = isCrit,
            Position = new(x, y, 0f),
            PeakScale = peakScale,
            GrowTime = growTime,
            ShrinkTime = shrinkTime,
            FadeTime = fadeTime,
            TopColor = new(topR, topG, topB, topA),
            BottomColor = new(bottomR, bottomG, bottomB, bottomA),
            MaxCount = maxCount,
        });
}
