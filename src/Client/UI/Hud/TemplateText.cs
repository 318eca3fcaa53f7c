using Engine.Animation;
using Engine.Rendering.Textures;
using Engine.UI.Canvases;
using Engine.UI.Elements;

namespace Client.UI.Hud;

/// <summary>A floating text of the canvases: a copy of <see cref="EUIPateTextComponent.hudTextPrefab"/>.</summary>
public abstract class TemplateText : FloatingText
{
    /// <summary>Of the way up after a second, by which a text with gravity has fallen.</summary>
    private const float Fall = 0.7f;

    internal readonly GameObject Instance, Group;
    internal readonly Transform GroupTransform;
    internal readonly CanvasGroup CanvasGroup;
    internal readonly ClipPlayer? Player;
    internal readonly Text Label;
    internal readonly Gradient Gradient;
    internal CombatText Content;

    private readonly Image _effect, _crit;

    /// <exception cref="InvalidDataException">The template lacks something.</exception>
    protected TemplateText(GameObject instance)
    {
        Instance = instance;
        CanvasGroup = Part<CanvasGroup>("canvasgroup");
        (Group, GroupTransform) = (CanvasGroup.GameObject, CanvasGroup.Transform);
        Player = Group.GetComponent<ClipPlayer>();
        if (Player is not null)
        {
            Player.PlaysAutomatically = false;
            Player.Stop(); // it has begun as the copy was made
        }
        Label = Part<Text>("canvasgroup/textroot/text");
        Gradient = Part<Gradient>("canvasgroup/textroot/text");
        _effect = Part<Image>("canvasgroup/effect");
        _crit = Part<Image>("canvasgroup/crit");
    }

    internal override bool Exists => Group.Exists();

    internal override void Show(bool isShown) => Group.SetActive(isShown);

    /// <summary>Gets the text ready to be shown at its place.</summary>
    internal virtual void Begin(in CombatText content, HudAssets assets, float now)
    {
        (Content, StartTime) = (content, now);
        Instance.Transform.LocalPosition = content.Position;
        Sprite? sprite = assets.FindSprite(content.SpriteName);
        ShowPicture(_crit, content.IsCrit, sprite);
        ShowPicture(_effect, !content.IsCrit && sprite is not null, sprite);
        Label.Font = assets.FindFont(content.FontName) ?? Label.Font;
        Label.FontSize = content.FontSize;
        Label.Content = content.Text;
        if (content is { TopColor: { } top, BottomColor: { } bottom })
            (Gradient.topColor, Gradient.bottomColor) = (top, bottom);
    }

    /// <summary>How far the text has moved after some seconds.</summary>
    internal Vector3 OffsetAt(float time)
    {
        Vector2 displacement = Content.Velocity * time;
        return new(displacement.X, Content.HasGravity ? displacement.Y * (1f - Fall * time) : displacement.Y, 0f);
    }

    /// <summary>Finds a part of the copy.</summary>
    protected T Part<T>(string path) where T : Component
        => Instance.Transform.Find(path)?.GameObject.GetComponent<T>()
            ?? throw new InvalidDataException($"The template of floating texts has no {typeof(T).Name} at {path}");

    private static void ShowPicture(Image image, bool isShown, Sprite? sprite)
    {
        image.GameObject.SetActive(isShown);
        if (!isShown)
            return;
        if (sprite is not null)
            image.OverrideSprite = sprite;
        image.SetNativeSize();
    }
}
