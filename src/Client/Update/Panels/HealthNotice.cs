using System.Collections;
using Client.UI;
using Client.UI.Texts;
using Client.Update.Program;
using Engine.Tweens;
using Engine.UI.Canvases;
using Engine.UI.Elements;

namespace Client.Update.Panels;

/// <summary>The notice that opens the game. The start goes on behind it.</summary>
public static class HealthNotice
{
    private const string Template = "eui/prefab/uilogin_health_v2";

    /// <summary>Seconds in which it gives way to the picture behind it.</summary>
    private const float FadeTime = 0.5f;

    private static readonly PerWorld<GameObject?> Notice = new();

    public static bool IsShown => Notice.Value.Exists();

    /// <summary>Shows it for a while.</summary>
    /// <param name="seconds">Of game time, which stands still during a movie.</param>
    public static IEnumerator Show(float seconds)
    {
        double end = Clock.ExactTime + seconds;
        UpdateBackground.Prepare();
        GameObject? notice = Notice.Value = Open();
        yield return null;
        yield return null; // the notice is on the screen: now what comes behind it may take its time
        UpdateBackground.Create();
        UpdateBackground.Show(false);
        while (Clock.ExactTime < end)
            yield return null;
        Notice.Value = null;
        UpdateBackground.Show(true);
        if (notice.Exists())
            FadeOut(notice);
    }

    /// <summary>Lets whoever has a question for the player wait for the end of the notice.</summary>
    internal static IEnumerator WaitForEnd()
    {
        while (IsShown)
            yield return null;
    }

    /// <summary>Shows it for good.</summary>
    public static GameObject? Open()
    {
        GameObject? notice = UpdateUiLoader.Instantiate(Template, GUIRoot.GetEUIRootObj());
        if (notice.Exists() && PlatformConfig.GetConfig("banhao_info") is { } info
            && notice.Transform.Find("tests/text_banhao")?.GetComponent<Text>() is { } text)
            text.Content = Translation.Of(info.Value);
        return notice;
    }

    private static void FadeOut(GameObject notice)
    {
        notice.Transform.SetAsLastSibling(); // the picture came later; what opens now lies in front of both
        Tween.Fade(notice.GetOrAddComponent<CanvasGroup>(), 0f, FadeTime).Completed = notice.Destroy;
    }
}
