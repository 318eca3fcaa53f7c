namespace Client.UI.Hud;

/// <summary>Combat texts on a canvas: each flies away from its place and fades. There are five at most.</summary>
[ForScripts]
public sealed class HUDText4 : TemplateTexts<HUDText4Entry>
{
    private const int MaxCount = 5;

    private static readonly HudAssets Shared = new();

    /// <summary>Over the share of a text's duration.</summary>
    private static readonly AnimationCurve AlphaCurve = new(new CurveKey(0.3f, 1f), new CurveKey(0.31f, 1f), new CurveKey(0.7f, 0f));

    private protected override HudAssets Assets => Shared;

    /// <summary>Loads a font that texts find by a name from then on. A name is given once.</summary>
    public static void CreateEUIFont(string fontName, string path) => Shared.LoadFont(fontName, path);

    /// <summary>As <see cref="CreateEUIFont"/>, with a loaded object that carries the font.</summary>
    public static void CreateEUIFontObj(string fontName, GameObject? fontObject) => Shared.AddFont(fontName, fontObject);

    /// <summary>Loads a list of sprites and lets texts find the one of a name. A name is given once.</summary>
    public static void AddEffectSprite(string spriteName, string path) => Shared.LoadSprite(spriteName, path);

    /// <summary>As <see cref="AddEffectSprite"/>, with a loaded object that carries the list.</summary>
    public static void AddEffectSpriteObj(string spriteName, GameObject? spriteListObject) => Shared.AddSprite(spriteName, spriteListObject);

    /// <param name="duration">Seconds.</param>
    /// <param name="velocity">Units a second.</param>
    /// <param name="gravity">Whether it falls back.</param>
    /// <param name="spriteName">The picture beside it; for a critical hit the one that says so.</param>
    public void Add(
        string text, string fontName, int fontSize, float duration, Vector3 velocity, bool gravity, string spriteName, bool crit, Vector3 position,
        float topR, float topG, float topB, float topA, float bottomR, float bottomG, float bottomB, float bottomA)
        => Begin(
            new()
            {
                Text = text, FontName = fontName, FontSize = fontSize, Duration = duration,
                Velocity = velocity.AsVector2(), HasGravity = gravity, SpriteName = spriteName, IsCrit = crit, Position = position,
                TopColor = new(topR, topG, topB, topA), BottomColor = new(bottomR, bottomG, bottomB, bottomA),
            },
            MaxCount);

    protected override bool Animate(HUDText4Entry text, float now)
    {
        float time = now - text.StartTime;
        text.GroupTransform.LocalPosition = text.OffsetAt(time);
        text.CanvasGroup.Alpha = AlphaCurve.Evaluate(time / text.Content.Duration);
        return time <= text.Content.Duration;
    }

    private protected override HUDText4Entry MakeText(GameObject copy) => new(copy);
}
