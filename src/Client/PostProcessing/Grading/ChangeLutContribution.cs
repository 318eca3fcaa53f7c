namespace Client.PostProcessing.Grading;

/// <summary>Fades the table of a grading in, holds it and fades it out again.</summary>
[ForScripts]
public sealed class ChangeLutContribution : ScriptComponent
{
    private TonemappingColorGrading? _grading;
    private float _fadeInTime, _fadeOutTime, _endTime, _elapsed; // seconds
    private float _peak;

    /// <summary>Starts anew; <see cref="SetdurationValue"/> then says how much of the table shows in between.</summary>
    /// <param name="grading">None: nothing happens.</param>
    /// <param name="fadeInTime">Seconds.</param>
    /// <param name="fadeOutTime">Seconds.</param>
    /// <param name="totalTime">Seconds, both fades included.</param>
    public void Init(TonemappingColorGrading? grading, float fadeInTime, float fadeOutTime, float totalTime)
    {
        if (!grading.Exists())
            return;
        (_grading, _fadeInTime, _fadeOutTime, _elapsed) = (grading, fadeInTime, fadeOutTime, 0f);
        _endTime = MathF.Max(totalTime, fadeInTime + fadeOutTime);
        Enabled = true;
    }

    public void SetdurationValue(float value)
    {
        if (!_grading.Exists())
            return;
        _peak = value;
        if (Enabled)
            Show(); // else the table would be seen as it is until the next frame
    }

    public override void OnFrame()
    {
        _elapsed += Clock.FrameTime;
        Enabled = _elapsed <= _endTime;
        if (!Enabled)
            _peak = 0f; // the next one is told anew how much to show
        Show();
    }

    private void Show()
    {
        float left = MathF.Max(_endTime - _elapsed, 0f);
        float share = _elapsed < _fadeInTime ? _elapsed / _fadeInTime : left < _fadeOutTime ? left / _fadeOutTime : 1f;
        _grading.IfExists()?.SetLUTContribution(_peak * share);
    }
}
