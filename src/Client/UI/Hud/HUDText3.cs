using Engine.Animation;

namespace Client.UI.Hud;

/// <summary>Combat texts on a canvas that a recorded movement carries.</summary>
[ForScripts]
[Unread("alphaCurve", "scaleCurve")]
public sealed class HUDText3 : TemplateTexts<HUDText3Entry>
{
    /// <summary>What the next text plays, unless it names a clip that is there; then all later ones play that.</summary>
    public AnimationClip? moveAnim;

    /// <summary>Seconds that a text stays after its duration: the length of the last clip.</summary>
    public float animTime = 3f;

    /// <summary>Loads a movement that texts find by a name from then on. A name is given once.</summary>
    public static void AddAnimClip(string clipName, string path) => HudAssets.Load(path, asset =>
    {
        if (asset is null)
            Log.Warning($"Failed to load hud anim {clipName}");
        else if (asset is not AnimationClip clip)
            Log.Warning($"The anim asset {path} is not AnimationClip asset");
        else
            HudAssets.Add(Assets.Clips, clipName, clip);
    });

    /// <param name="duration">Seconds before the time of the clip.</param>
    public void Add(string text, string? fontName, int fontSize, float duration, string? spriteName, bool crit, string? clipName, Vector3 position)
    {
        CombatText content = new()
        {
            Text = text, FontName = fontName, FontSize = fontSize, Duration = duration, SpriteName = spriteName, IsCrit = crit, Position = position,
        };
        if (Begin(content, int.MaxValue) is not { } entry)
            return;
        moveAnim = HudAssets.Find(Assets.Clips, clipName) ?? moveAnim;
        if (!moveAnim.Exists())
        {
            entry.Label.Color = Color.White;
            return;
        }
        animTime = moveAnim.Length;
        entry.Play(moveAnim);
    }

    protected override bool Animate(HUDText3Entry text, float now) => now - text.StartTime - text.Content.Duration <= animTime;

    private protected override HUDText3Entry MakeText(GameObject copy) => new(copy);
}
