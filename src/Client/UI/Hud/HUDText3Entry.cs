/*
 * Plays a clip on the text's group through one player, found or added at the first call and kept
 * for later ones.
 */
using Engine.Animation;

namespace Client.UI.Hud;

/// <summary>A text of a <see cref="HUDText3"/>.</summary>
public sealed class HUDText3Entry(GameObject instance) : TemplateText(instance)
{
    private ClipPlayer? _movement;

    internal void Play(AnimationClip clip)
    {
        _movement ??= Player ?? Group.AddComponent<ClipPlayer>();
        _movement.PlaysAutomatically = false;
        if (_movement.GetClip(clip.Name) != clip)
            _movement.AddClip(clip, clip.Name);
        _movement.Clip = clip;
        // Stopped first, so a clip still running starts over.
        _movement.Stop();
        _movement.Play();
    }
}
