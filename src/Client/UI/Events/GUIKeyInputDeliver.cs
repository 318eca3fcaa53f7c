using Client.UI.Toolkit;
using Engine.WKit.Controls;
using Engine.WKit.Tweens;

namespace Client.UI.Events;

/// <summary>Passes on the new values of the toolkit's controls on its object, and the ends of motions there.</summary>
public sealed class GUIKeyInputDeliver : ScriptComponent
{
    public event Action<WKInput>? OnSubmitHandle;

    public event Action<WKInput>? OnChangeHandle;

    public event Action<WKToggle>? OnToggleHandle;

    public event Action<UIToggleEx>? OnToggleExHandle;

    public event Action<WKProgressBar>? OnProgressBarHandle;

    public event Action<WKPopupList>? OnPopupListHandle;

    /// <summary>Brings the number of the motion, and where it ended.</summary>
    public event Action<WKSpringPanel, int, Vector3>? OnSpringPanelHandle;

    public event Action<WKTweener>? OnTweenerHandle;

    public event Action<WKPlayTween>? OnPlayTweenHandle;

    public override void OnCreate()
    {
        if (GetComponent<WKInput>() is { } input)
        {
            input.Submitted.AddListener(() => OnSubmitHandle?.Invoke(input));
            input.Changed.AddListener(() => OnChangeHandle?.Invoke(input));
        }
        if (GetComponent<WKToggle>() is { } toggle)
            toggle.Changed.AddListener(() => OnToggleHandle?.Invoke(toggle));
        if (GetComponent<UIToggleEx>() is { } other)
            other.Changed.AddListener(() => OnToggleExHandle?.Invoke(other));
        if (GetComponent<WKProgressBar>() is { } bar)
            bar.Changed.AddListener(() => OnProgressBarHandle?.Invoke(bar));
        if (GetComponent<WKPopupList>() is { } list)
            list.Changed.AddListener(() => OnPopupListHandle?.Invoke(list));
        if (GetComponent<WKSpringPanel>() is { } panel)
            panel.FinishedWith = (id, place) => OnSpringPanelHandle?.Invoke(panel, id, place);
        foreach (WKTweener tween in GameObject.GetComponents<WKTweener>())
            tween.AddFinished(() => OnTweenerHandle?.Invoke(tween));
        if (GetComponent<WKPlayTween>() is { } tweens)
            tweens.Finished.AddListener(() => OnPlayTweenHandle?.Invoke(tweens));
    }
}
