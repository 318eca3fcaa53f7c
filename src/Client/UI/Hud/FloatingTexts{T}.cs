namespace Client.UI.Hud;

/// <summary>The base of all kinds of floating texts: those on the screen, and hidden ones that are used again.</summary>
/// <remarks>Texts age in real time, also while the game is slowed down or stands still.</remarks>
public abstract class FloatingTexts<T> : FloatingTexts where T : FloatingText
{
    private readonly List<T> _free = [];

    public override bool isVisible => Active.Count > 0;

    /// <summary>The texts on the screen.</summary>
    protected List<T> Active { get; } = [];

    protected static float Now => Clock.RealTime;

    public override void Clear()
    {
        foreach (T text in Active)
            Hide(text);
        Active.Clear();
    }

    /// <summary>Brings the texts to their age before anybody sees them; those that ended out of sight go.</summary>
    public override void OnEnable() => OnFrame();

    public override void OnFrame()
    {
        float now = Now;
        for (int i = Active.Count - 1; i >= 0; i--)
        {
            if (i >= Active.Count) // what was told of an end has cleared the rest
                continue;
            T text = Active[i];
            if (!text.Exists)
                Active.RemoveAt(i);
            else if (Animate(text, now))
                text.Show(true);
            else
                End(text);
        }
        Place(now);
    }

    /// <summary>Hides the texts; they go on where their age wants them once the component is enabled again.</summary>
    public override void OnDisable()
    {
        Active.RemoveAll(static text => !text.Exists);
        foreach (T text in Active)
            text.Show(false);
    }

    /// <summary>Brings a text up to date; false when it has ended.</summary>
    protected abstract bool Animate(T text, float now);

    /// <summary>Puts all texts where they belong.</summary>
    protected virtual void Place(float now) { }

    /// <summary>The text that was hidden last, to be used again; none when there is none.</summary>
    protected T? TakeFree()
    {
        while (_free.Count > 0)
        {
            T text = _free[^1];
            _free.RemoveAt(_free.Count - 1);
            if (text.Exists)
                return text;
        }
        return null;
    }

    protected virtual void End(T text)
    {
        Active.Remove(text);
        Hide(text);
    }

    private void Hide(T text)
    {
        if (!text.Exists)
            return;
        text.Show(false);
        _free.Add(text);
    }
}
