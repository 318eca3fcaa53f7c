using Engine;

namespace Client.UI.Hud;

/// <summary>The base of floating texts on the canvases, all made from one template.</summary>
public abstract class TemplateTexts<T> : FloatingTexts<T> where T : TemplateText
{
    private protected abstract HudAssets Assets { get; }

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
        copy.Name = "HUD" + Active.Count;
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
