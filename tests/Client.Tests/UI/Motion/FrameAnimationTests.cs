/*
 * Checks three components that show a row of sprites on an Image: FrameAnimation,
 * EUISpriteAnimation and ChangeFrameImage. Each test configures one of them on the shared image,
 * runs a first frame, and then uses Watch to write down the picture names as a string, such as
 * "-bcda". Frame times are chosen slightly longer than one picture's time, so that rounding can't
 * make a step come late.
 */
using Client.UI.Motion;
using Engine.Rendering;
using Engine.Rendering.Textures;
using Engine.UI;
using Engine.UI.Elements;

namespace Client.Tests.UI.Motion;

public sealed class FrameAnimationTests : IDisposable
{
    /// <summary>
    /// The world has to exist before the image's object is created, so this field stays first.
    /// </summary>
    private readonly World _world = new();
    private readonly Image _image = new GameObject("image", typeof(RectTransform)).AddComponent<Image>();
    private readonly Sprite[] _frames = [.. "abcd".Select(name => new Sprite(new(4, 4) { Name = name.ToString() }))];

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// Four pictures in 2 s make 0.5 s each, and a step of 0.51 s moves on by one. The dash is the
    /// empty image before the first frame; by the next look b is already due. Backwards without a
    /// loop there is nothing before the start, so no picture ever appears.
    /// </summary>
    [Theory]
    [InlineData(true, true, "-bcdabc")]
    [InlineData(false, true, "-bcdddd")]
    [InlineData(true, false, "-dcbadc")]
    [InlineData(false, false, "-------")]
    public void FrameAnimationRunsToItsEndOrRound(bool loop, bool forward, string shown)
    {
        _image.GameObject.SetActive(false); // its settings come first, as from a file
        FrameAnimation animation = _image.GameObject.AddComponent<FrameAnimation>();
        (animation.SpriteFrames, animation.Seconds, animation.Count, animation.Loop) = ([.. _frames], 2f, 4, loop);
        _image.GameObject.SetActive(true);
        _world.RunFrame(0f);
        if (forward)
            animation.Play();
        else
            animation.PlayReverse();
        Assert.Equal(shown, Watch(0.51f, shown.Length));
    }

    [Fact]
    public void StoppedAtItsStartItComesBack()
    {
        FrameAnimation animation = _image.GameObject.AddComponent<FrameAnimation>();
        animation.SpriteFrames = [.. _frames];
        _world.RunFrame(0f);
        // Three long frames backwards must not pile up time before the start. Played forwards
        // again, it shows a after the first frame and b after the second, with nothing to catch
        // up.
        for (int i = 0; i < 3; i++)
        {
            animation.PlayReverse();
            _world.RunFrame(4f);
        }
        animation.Play();
        Assert.Equal("-ab", Watch(4f, 3));
    }

    /// <summary>
    /// A rate of 10 means 0.1 s per picture. A negative rate also begins at a and then goes round
    /// backwards, to d.
    /// </summary>
    [Theory]
    [InlineData(10, true, "abcdab")]
    [InlineData(-10, true, "adcbad")]
    [InlineData(10, false, "abcddd")]
    public void SpriteAnimationFollowsItsRate(int framerate, bool loop, string shown)
    {
        EUISpriteAnimation animation = _image.GameObject.AddComponent<EUISpriteAnimation>();
        (animation.frames, animation.framerate, animation.loop) = (_frames, framerate, loop);
        _world.RunFrame(0f);
        Assert.Equal(shown, Watch(0.11f, shown.Length));
        Assert.Equal(loop, animation.isPlaying);
        if (loop)
            return;
        // Once it has run out, Play starts over and shows the first picture at once, with no frame
        // in between.
        animation.Play();
        Assert.Equal("a", _image.Sprite!.Name);
    }

    /// <summary>
    /// Pictures change only on whole frames of 0.1 s, so one of 0.15 s is seen three times and one
    /// of 0.25 s four times. Without a loop the last one stays.
    /// </summary>
    [Theory]
    [InlineData(true, "aaabbbbaaab")]
    [InlineData(false, "aaabbbbbbbb")]
    public void EachFrameHasItsOwnTime(bool loop, string shown)
    {
        ChangeFrameImage animation = _image.GameObject.AddComponent<ChangeFrameImage>();
        animation.m_image = _image;
        animation.m_loop = loop;
        animation.m_imageDatas = [new() { m_sprite = _frames[0], m_time = 0.15f }, new() { m_sprite = _frames[1], m_time = 0.25f }];
        _world.RunFrame(0.1f);
        Assert.Equal(shown, Watch(0.1f, shown.Length));
    }

    /// <summary>The names of the pictures that are shown, the first before any frame.</summary>
    private string Watch(float seconds, int count)
    {
        string seen = "";
        for (int i = 0; i < count; i++)
        {
            // The name is read before the frame runs, so the last frame's picture isn't in the
            // text, though its effect on the component can still be checked afterwards.
            seen += _image.Sprite?.Name ?? "-";
            _world.RunFrame(seconds);
        }
        return seen;
    }
}
