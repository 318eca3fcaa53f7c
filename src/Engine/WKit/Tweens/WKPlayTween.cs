using Engine.UI.Events;
using Engine.WKit.Events;

namespace Engine.WKit.Tweens;

/// <summary>Plays the tweens of an object when something happens to its own.</summary>
[ForScripts]
public sealed class WKPlayTween : ScriptComponent
{
    /// <summary>Whose tweens are played; its own object's when there is none.</summary>
    public GameObject? Target;

    /// <summary>Whether the tweens below the target play too.</summary>
    public bool IncludeChildren;

    /// <summary>Only tweens of this group play.</summary>
    public int Group;

    public WKTweenTrigger Trigger = WKTweenTrigger.Click;

    /// <summary>Runs when the last of the tweens has finished.</summary>
    public UIEvent Finished = new();

    private readonly List<WKTweener> _tweens = [];
    private bool _isPlaying;

    /// <summary>The component whose <see cref="Finished"/> is running.</summary>
    public static WKPlayTween? Current => Sender<WKPlayTween>.Current;

    public override void OnEnable()
    {
        if (Trigger == WKTweenTrigger.Enable)
            Replay();
    }

    public void OnClick()
    {
        if (Trigger == WKTweenTrigger.Click && IsActiveAndEnabled)
            Replay();
    }

    public void OnPress(bool isPressed)
    {
        if (Trigger == WKTweenTrigger.Press && IsActiveAndEnabled)
            Play(isPressed);
    }

    public void OnHover(bool isOver)
    {
        if (Trigger == WKTweenTrigger.Hover && IsActiveAndEnabled)
            Play(isOver);
    }

    /// <summary>Plays the tweens from their beginning.</summary>
    public void Replay()
    {
        Play(forward: true);
        foreach (WKTweener tween in _tweens)
            tween.ResetToBeginning();
    }

    /// <summary>Lets the tweens go on from where they stand, towards their ends or back to their starts.</summary>
    public void Play(bool forward)
    {
        GameObject target = Target.Exists() ? Target : GameObject;
        _tweens.Clear();
        if (IncludeChildren)
            target.GetComponentsInChildren(_tweens, includeInactive: true);
        else
            target.GetComponents(_tweens);
        _tweens.RemoveAll(tween => tween.Group != Group);
        _isPlaying = _tweens.Count > 0;
        foreach (WKTweener tween in _tweens)
        {
            tween.AddFinished(NoteFinished);
            tween.Play(forward);
        }
    }

    private void NoteFinished()
    {
        if (!_isPlaying || _tweens.Exists(static tween => tween.Exists() && tween.IsPlaying))
            return;
        _isPlaying = false;
        Sender<WKPlayTween>.Raise(this, Finished.Invoke);
    }
}
