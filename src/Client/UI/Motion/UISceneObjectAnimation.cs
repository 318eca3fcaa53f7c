/*
 * Compares the chosen clock with a deadline in each frame; once that has passed, the index moves
 * on by one, round either end, and only the object at that index stays active.
 */
namespace Client.UI.Motion;

/// <summary>Shows one of some objects after the other.</summary>
public sealed class UISceneObjectAnimation : ScriptComponent
{
    /// <summary>Objects a second; below 0 it goes backwards, at 0 it stands still.</summary>
    public float framerate = 1f;

    public bool ignoreTimeScale = true;
    public GameObject?[] frames = [];

    private int _frame;
    private float _nextChange;

    private float Now => ignoreTimeScale ? Clock.RealTime : Clock.Time;

    public override void OnStart()
    {
        if (framerate > 0f)
            _nextChange = Now + 1f / framerate;
    }

    public override void OnFrame()
    {
        if (framerate == 0f || frames.Length == 0 || Now <= _nextChange)
            return;
        // Adding the length less one steps back without a negative remainder: of 4 objects, 0 goes
        // to (0 + 3) % 4 = 3.
        _frame = (_frame + (framerate > 0f ? 1 : frames.Length - 1)) % frames.Length;
        _nextChange = Now + MathF.Abs(1f / framerate);
        for (int i = 0; i < frames.Length; i++)
        {
            if (frames[i].Exists())
                frames[i]!.SetActive(i == _frame);
        }
    }
}
