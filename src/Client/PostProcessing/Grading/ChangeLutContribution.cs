namespace Client.PostProcessing.Grading;

/// <summary>Fades the table of a grading in, holds it and fades it out again.</summary>
[ForScripts]
public sealed class ChangeLutContribution : ScriptComponent
{
    private TonemappingColorGrading? _grading;
    private float _fadeInTime, _fadeOutTime; // seconds
    private float _fadeInLeft, _holdLeft, _fadeOutLeft;
    private bool _isFadingIn, _isFadingOut;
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
        _grading = grading;
        _fadeInLeft = _fadeInTime = fadeInTime;
        _fadeOutLeft = _fadeOutTime = fadeOutTime;
        _holdLeft = totalTime - fadeInTime - fadeOutTime;
        _isFadingIn = _isFadingOut = false;
        Enabled = true;
    }

    public void SetdurationValue(float value)
    {
        if (_grading.Exists())
            _peak = value;
    }

    public override void OnFrame()
    {
        if (_fadeInLeft > 0f)
        {
            if (!_isFadingIn)
                Show(0f);
            _isFadingIn = true;
            _fadeInLeft -= Clock.FrameTime;
            Change(Clock.FrameTime / _fadeInTime * _peak);
        }
        else if (_holdLeft > 0f)
        {
            _holdLeft -= Clock.FrameTime;
            Show(_peak);
        }
        else if (_fadeOutLeft > 0f)
        {
            if (!_isFadingOut)
                Show(_peak);
            _isFadingOut = true;
            _fadeOutLeft -= Clock.FrameTime;
            Change(-Clock.FrameTime / _fadeOutTime * _peak);
        }
        else
        {
            _fadeInLeft = _holdLeft = _fadeOutLeft = _peak = 0f;
            Show(0f);
            Enabled = false;
        }
    }

    private void Show(float contribution)
    {
        if (_grading.Exists())
            _grading.SetLUTContribution(contribution);
    }

    private void Change(float difference)
    {
        if (_grading.Exists())
            _grading.SetLUTContributionBySelfValue(difference);
    }
}
