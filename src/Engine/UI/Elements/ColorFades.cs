/*
 * Changes the tint of graphics over time. Start records a fade or sets the target at once; Run
 * advances each fade by one frame's time and drops those that have ended or lost their graphic.
 */
namespace Engine.UI.Elements;

/// <summary>The running colour fades of graphics, one at most for each.</summary>
internal sealed class ColorFades
{
    private readonly List<Fade> _fades = [];

    public void Start(Graphic graphic, Color target, float seconds, bool ignoreTimeScale, bool fadesAlphaOnly)
    {
        int running = _fades.FindIndex(fade => fade.Graphic == graphic);
        if (running >= 0)
            _fades.RemoveAt(running);
        // A fade that replaces a running one begins at the tint reached so far, so the colour
        // doesn't jump.
        if (seconds > 0f && graphic.IsActiveAndEnabled && graphic.Tint != target)
            _fades.Add(new(graphic, graphic.Tint, target, seconds, 0f, ignoreTimeScale, fadesAlphaOnly));
        else
            graphic.Tint = target;
    }

    public void Run()
    {
        int kept = 0;
        for (int i = 0; i < _fades.Count; i++)
        {
            Fade fade = _fades[i];
            if (!fade.Graphic.Exists())
                continue;
            float passed = fade.Passed + (fade.IgnoresTimeScale ? Clock.UnscaledFrameTime : Clock.FrameTime);
            Color tint = Color.Lerp(fade.From, fade.To, passed / fade.Seconds);
            fade.Graphic.Tint = fade.FadesAlphaOnly ? fade.Graphic.Tint with { A = tint.A } : tint;
            // Fades that go on move forward in the list; kept never exceeds i, so no unread one is
            // overwritten. If the second of three ends, the third moves to index 1 and the last
            // entry is cut off.
            if (passed < fade.Seconds)
                _fades[kept++] = fade with { Passed = passed };
        }
        _fades.RemoveRange(kept, _fades.Count - kept);
    }

    private readonly record struct Fade(
        Graphic Graphic, Color From, Color To, float Seconds, float Passed, bool IgnoresTimeScale, bool FadesAlphaOnly);
}
