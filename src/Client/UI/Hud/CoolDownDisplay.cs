using Client.Timers;

namespace Client.UI.Hud;

/// <summary>Shows one cool-down of the table; any number of them may show the same.</summary>
public abstract class CoolDownDisplay : ScriptComponent
{
    /// <summary>Whether the picture empties as time runs out, and its object hides at the end; else it fills, and stays.</summary>
    public bool IsForward = true;

    /// <summary>Which cool-down; one that isn't in the table counts as over.</summary>
    public int CDIndex;

    public override void OnEnable() => Refresh();

    public override void OnFrame() => Refresh();

    /// <summary>Finds the picture and makes it one that fills; false when the object has none.</summary>
    protected abstract bool Prepare();

    /// <param name="fill">The filled part of the picture, from 0 to 1.</param>
    /// <param name="seconds">Those that are left, or that have passed where the picture fills.</param>
    protected abstract void Show(float fill, float seconds);

    protected abstract void ShowEnd();

    private void Refresh()
    {
        if (!Prepare())
            return;
        if (TimeUtil.Server.GetCoolDownData(CDIndex) is { remaining: > 0f } running)
        {
            float seconds = IsForward ? running.remaining : running.total - running.remaining;
            Show(Scalar.Clamp01(seconds / running.total), seconds);
            return;
        }
        ShowEnd();
        if (IsForward)
            GameObject.SetActive(false);
    }
}
