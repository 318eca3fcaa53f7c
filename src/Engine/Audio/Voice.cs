namespace Engine.Audio;

/// <summary>One sound being played. The main thread steers it, the mixer's thread plays it.</summary>
internal sealed class Voice(AudioClip clip) : IVoice
{
    // Written by the main thread, read by the mixer.
    private volatile float _left;
    private volatile float _right;
    private volatile float _speed = 1f;
    private volatile bool _isLooping;
    private volatile bool _isPaused;
    private volatile bool _isStopping;

    private volatile bool _isFinished; // written by the mixer, read by the main thread

    // The mixer's own: where it plays, in the clip's frames, and how loud the last sample was, so that changes never click.
    private double _position;
    private float _playedLeft = float.NaN;
    private float _playedRight;

    public bool IsFinished => _isFinished;

    public float Speed { set => _speed = value; }

    public bool IsLooping { set => _isLooping = value; }

    public bool IsPaused { get => _isPaused; set => _isPaused = value; }

    /// <summary>How loud it is for each ear; nothing at all saves the mixer's work.</summary>
    public void SetLoudness(float left, float right)
    {
        _left = left;
        _right = right;
    }

    public void Stop() => _isStopping = true;

    /// <summary>Adds its sound to a block of stereo frames, or only moves on when it can't be heard.</summary>
    public void Play(Span<float> output, int frequency)
    {
        if (_isFinished || clip.FrameCount == 0)
        {
            _isFinished = true;
            return;
        }
        bool isSilenced = _isStopping || _isPaused; // fades out over this block, then stands still
        float left = isSilenced ? 0f : _left, right = isSilenced ? 0f : _right;
        if (float.IsNaN(_playedLeft))
            (_playedLeft, _playedRight) = (left, right);
        bool isHeard = _playedLeft + _playedRight + left + right > 0f;
        if (isHeard || !isSilenced)
        {
            double step = (double)_speed * clip.Frequency / frequency;
            double position = isHeard ? Mix(output, step, left, right) : _position + step * (output.Length / 2);
            _position = Wrap(position);
        }
        (_playedLeft, _playedRight) = (left, right);
        if (_isStopping)
            _isFinished = true;
    }

    private double Mix(Span<float> output, double step, float left, float right)
    {
        ReadOnlySpan<short> samples = clip.Samples;
        int channels = clip.Channels, second = channels > 1 ? 1 : 0, end = clip.FrameCount;
        bool isLooping = _isLooping;
        float leftStep = (left - _playedLeft) / (output.Length / 2), rightStep = (right - _playedRight) / (output.Length / 2);
        (left, right) = (_playedLeft, _playedRight);
        double position = _position;
        for (int i = 0; i < output.Length; i += 2)
        {
            if (position >= end)
            {
                if (!isLooping)
                    break;
                position %= end;
            }
            int frame = (int)position;
            int next = frame + 1 < end ? frame + 1 : isLooping ? 0 : frame;
            float part = (float)(position - frame);
            left += leftStep;
            right += rightStep;
            float leftSample = left / AudioClip.FullScale * float.Lerp(samples[frame * channels], samples[next * channels], part);
            float rightSample = right / AudioClip.FullScale * float.Lerp(samples[frame * channels + second], samples[next * channels + second], part);
            if (float.IsFinite(leftSample + rightSample)) // what is no number would silence all other voices too
            {
                output[i] += leftSample;
                output[i + 1] += rightSample;
            }
            position += step;
        }
        return position;
    }

    private double Wrap(double position)
    {
        if (position < clip.FrameCount)
            return position;
        if (_isLooping)
            return position % clip.FrameCount;
        _isFinished = true;
        return clip.FrameCount;
    }
}
