namespace Client.UI;

/// <summary>Shows objects while others are shown, or hidden. Several of them may hang on each other.</summary>
public sealed class UIActivator : ScriptComponent
{
    /// <summary>Whether one of the watched objects is enough; else all are needed.</summary>
    public bool anyOf;

    /// <summary>None: the component's own object counts.</summary>
    public GameObject?[]? objects;

    /// <summary>Whether the watched objects count while they are hidden.</summary>
    public bool whenHidden;

    /// <summary>What is shown or hidden.</summary>
    public GameObject?[] targets = [];

    private UIActivator?[]? _others; // those on the watched objects
    private int _frame = -1; // of the last look

    /// <summary>Whether the targets are to be shown.</summary>
    public bool State { get; private set; }

    public override void OnEnable() => _frame = -1;

    public override void OnFrame() => Look();

    private void Look()
    {
        if (_frame == Clock.FrameCount)
            return;
        _frame = Clock.FrameCount; // first, since activators may watch each other
        State = objects is null ? GameObject.ActiveSelf : Watch(objects);
        targets.SetActive(State);
    }

    private bool Watch(GameObject?[] watched)
    {
        _others ??= Array.ConvertAll(watched, static other => other.Exists() ? other.GetComponent<UIActivator>() : null);
        for (int i = 0; i < watched.Length; i++)
        {
            if (watched[i] is not { } other || !other.Exists())
                continue;
            bool isShown = other.ActiveSelf;
            if (i < _others.Length && _others[i] is { } activator && activator.Exists())
            {
                activator.Look();
                isShown = activator.State;
            }
            if (isShown != whenHidden == anyOf)
                return anyOf;
        }
        return !anyOf;
    }
}
