namespace Client.UI.Hud;

/// <summary>The base of floating texts on the canvases, all made from one template.</summary>
public abstract class TemplateTexts<T> : FloatingTexts<T> where T : TemplateText
{
    private static readonly PerWorld<HudAssets> OwnAssets = new(static () => new());

    /// <summary>Each kind has its own.</summary>
    private protected static HudAssets Assets => OwnAssets.Value;

    /// <summary>Loads a font that texts find by a name from then on. A name is given once.</summary>
    public static void CreateEUIFont(string fontName, string path) => Assets.LoadFont(fontName, path);

    /// <summary>As <see cref="CreateEUIFont"/>, with a loaded object that carries the font.</summary>
    public static void CreateEUIFontObj(string fontName, GameObject? fontObject) => Assets.AddFont(fontName, fontObject);

    /// <summary>Loads a list of sprites and lets texts find the one of a name. A name is given once.</summary>
    public static void AddEffectSprite(string spriteName, string path) => Assets.LoadSprite(spriteName, path);

    /// <summary>As <see cref="AddEffectSprite"/>, with a loaded object that carries the list.</summary>
    public static void AddEffectSpriteObj(string spriteName, GameObject? spriteListObject) => Assets.AddSprite(spriteName, spriteListObject);

    private protected abstract T MakeText(GameObject copy);

    /// <summary>Shows a text; when there are too many, the oldest gives way to it.</summary>
    /// <returns>None while the component is disabled or there is no template.</returns>
    private protected T? Begin(in CombatText content, int maxCount)
    {
        if (!Enabled)
            return null;
        T? text = TakeFree();
        if (text is null && Active.Count >= Math.Max(maxCount, 1))
        {
            End(Active[0]);
            text = TakeFree();
        }
        text ??= Copy();
        if (text is null)
            return null;
        Transform.LocalScale = Vector3.One;
        text.Show(true);
        text.Begin(content, Assets, Now);
        Active.Add(text);
        return text;
    }

    private T? Copy()
    {
        if (!EUIPateTextComponent.hudTextPrefab.Exists())
        {
            Log.Error("There is no template for floating texts", this);
            return null;
        }
        GameObject copy = EUIPateTextComponent.hudTextPrefab.Clone(Transform);
        (copy.Name, copy.IsTransient) = ("HUD" + Active.Count, true);
        try
        {
            return MakeText(copy);
        }
        catch (InvalidDataException error)
        {
            Log.Error(error.Message, this);
            copy.Destroy();
            return null;
        }
    }
}
