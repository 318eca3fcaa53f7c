using Engine.WKit.Tweens;

namespace Client.Sounds;

/// <summary>Lets the sound of an object come up from silence, unless told otherwise.</summary>
public sealed class TweenSound : WKTweenVolume
{
    public TweenSound() => from = 0f;
}
