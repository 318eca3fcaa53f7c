/*
 * Shows the current picture and takes the frame time off what it has left; once that is used up,
 * the next frame only moves the index on. Begin resets this state at the start and after the last
 * picture, where m_loop decides whether playing goes on.
 */
using Engine.Rendering.Textures;
using Engine.UI.Elements;

namespace Client.UI.Motion;

/// <summary>Plays pictures on an image, each for a time of its own.</summary>
[Unread("m_dontCare")]
public sealed class ChangeFrameImage : ScriptComponent
{
    public Image? m_image;
    public List<ImageData> m_imageDatas = [];
    public bool m_loop;

    private bool _isPlaying, _isOver;
    private int _index;
    private float _timeLeft; // of the picture that is shown

    public override void OnStart() => Begin();

    public override void OnFrame()
    {
        if (!_isPlaying)
            return;
        if (_isOver) // a picture keeps one frame more than its time
        {
            _isOver = false;
            if (++_index < m_imageDatas.Count)
                _timeLeft = m_imageDatas[_index].m_time;
            return;
        }
        // A loop falls through and shows the first picture in this same frame; otherwise the last
        // one stays on the image.
        if (_index >= m_imageDatas.Count)
        {
            Begin();
            // Already false if the list has been emptied, so a loop stops then too instead of
            // reading past its end.
            _isPlaying &= m_loop;
            if (!_isPlaying)
                return;
        }
        if (m_image.Exists())
        {
            m_image.Sprite = m_imageDatas[_index].m_sprite;
            m_image.SetNativeSize();
        }
        _timeLeft -= Clock.FrameTime;
        _isOver = _timeLeft <= 0f;
    }

    private void Begin()
    {
        _index = 0;
        _isPlaying = m_imageDatas.Count > 0;
        _timeLeft = _isPlaying ? m_imageDatas[0].m_time : 0f;
    }

    [Unread("m_refreshed")]
    public sealed class ImageData
    {
        public Sprite? m_sprite;

        /// <summary>Seconds.</summary>
        public float m_time;
    }
}
