using Engine.Rendering.Textures;
using Engine.UI.Elements;

namespace Client.UI.Motion;

/// <summary>Plays pictures on the image of its object, all for the same time.</summary>
public sealed class FrameAnimation : ScriptComponent
{
    /// <summary>Seconds of one run through <see cref="Count"/> pictures.</summary>
    public float Seconds = 3f;

    public int Count = 1;

    /// <summary>Whether it plays towards the last picture.</summary>
    public bool Foward = true;

    public bool AutoPlay;
    public bool Loop;

    [NotSaved]
    public bool IsPlaying;

    public List<Sprite?> SpriteFrames = [];

    /// <summary>For the tool that fills <see cref="SpriteFrames"/>, as are the next three.</summary>
    public int Begin = 1;

    public int Step = 1;
    public string SpritePath = "abc.png";
    public string PrePath = "Assets/arts/gui/atlas_v1/";

    private Image? _image;
    private int _frame;
    private float _elapsed;
    private float _interval = 0.02f;

    public int FrameCount => SpriteFrames.Count;

    public override void OnCreate()
    {
        _image = GetComponent<Image>();
        if (Count != 0)
            _interval = Seconds / Count;
    }

    public override void OnStart()
    {
        IsPlaying = AutoPlay;
        Foward |= AutoPlay;
    }

    public override void OnFrame()
    {
        if (!IsPlaying || FrameCount == 0)
            return;
        _elapsed += Clock.FrameTime;
        if (_elapsed <= _interval)
            return;
        _elapsed = 0f;
        _frame += Foward ? 1 : -1;
        if (_frame < 0 || _frame >= FrameCount)
        {
            IsPlaying = Loop;
            if (!Loop)
            {
                _frame = Math.Clamp(_frame, -1, FrameCount); // the way back begins with this end
                return;
            }
            _frame = Foward ? 0 : FrameCount - 1;
        }
        Show();
    }

    public void Play() => (IsPlaying, Foward) = (true, true);

    public void PlayReverse() => (IsPlaying, Foward) = (true, false);

    public void Pause() => IsPlaying = false;

    public void Resume() => IsPlaying = true;

    /// <summary>Plays from the first picture.</summary>
    public void Rewind()
    {
        Stop();
        Play();
    }

    /// <summary>Stops at the first picture.</summary>
    public void Stop()
    {
        _frame = 0;
        IsPlaying = false;
        Show();
    }

    private void Show()
    {
        if (!_image.Exists() || _frame >= FrameCount)
            return;
        _image.Sprite = SpriteFrames[_frame];
        _image.SetNativeSize();
    }
}
