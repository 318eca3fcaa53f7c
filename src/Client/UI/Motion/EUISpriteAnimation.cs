using Engine.Rendering.Textures;
using Engine.UI.Elements;

namespace Client.UI.Motion;

/// <summary>Plays pictures on an image while it is enabled, so many a second.</summary>
public sealed class EUISpriteAnimation : ScriptComponent
{
    /// <summary>Pictures a second; below 0 it plays backwards, at 0 it stands still.</summary>
    public int framerate = 20;

    public bool _setNativeSize = true;
    public bool ignoreTimeScale = true;
    public bool loop = true;
    public Sprite?[] frames = [];

    /// <summary>The image on the same object when none is set.</summary>
    public Image? image;

    private int _frame;
    private float _nextChange;

    public int framesPerSecond { get => framerate; set => framerate = value; }

    public bool isPlaying => Enabled;

    private float Now => ignoreTimeScale ? Clock.UnscaledTime : Clock.Time;

    private int FirstFrame => framerate < 0 ? frames.Length - 1 : 0;

    public override void OnStart() => Play();

    public override void OnFrame()
    {
        if (frames.Length == 0)
        {
            Enabled = false;
            return;
        }
        if (framerate == 0 || Now <= _nextChange)
            return;
        _nextChange = Now;
        _frame += framerate < 1 ? -1 : 1;
        if (!loop && (_frame < 0 || _frame >= frames.Length))
        {
            Enabled = false;
            return;
        }
        _frame = RepeatIndex(_frame, frames.Length);
        Show();
    }

    /// <summary>Goes on, or starts over after an end.</summary>
    public void Play()
    {
        if (frames.Length == 0)
            return;
        int next = _frame + (framerate < 1 ? -1 : 1);
        if (!Enabled && !loop && (next < 0 || next >= frames.Length))
            _frame = FirstFrame;
        Enabled = true;
        Show();
    }

    public void Pause() => Enabled = false;

    public void ResetToBeginning()
    {
        _frame = FirstFrame;
        Show();
    }

    /// <summary>Brings an index that has left a list back into it from the other end.</summary>
    public static int RepeatIndex(int index, int count) => count < 1 ? 0 : (index % count + count) % count;

    private void Show()
    {
        image = image.IfExists() ?? GetComponent<Image>();
        if (image is null)
        {
            Enabled = false;
            return;
        }
        if (framerate != 0)
            _nextChange = Now + MathF.Abs(1f / framerate);
        if (_frame < 0 || _frame >= frames.Length)
            return;
        image.Sprite = frames[_frame];
        if (_setNativeSize)
            image.SetNativeSize();
    }
}
