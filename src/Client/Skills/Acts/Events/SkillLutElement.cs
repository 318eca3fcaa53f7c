/*
 * Hands a colour table, loaded when the event is made, to the camera manager; the event itself is
 * the key by which End has it hidden.
 */
using Client.Cameras;
using Client.Skills.Units;
using Engine.Rendering.Textures;

namespace Client.Skills.Acts.Events;

/// <summary>Gives the whole picture other colours for a while.</summary>
public sealed class SkillLutElement(SkillLutElementData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private readonly Texture? _colors = LoadAsset<Texture>(data.Texture);

    protected override void OnTrigger()
    {
        // Without a texture nothing reaches the camera and no end is asked for.
        IsShowing = _colors.Exists();
        if (!IsShowing)
            return;
        CameraMgr.Instance?.ShowColors(this, _colors, data.FadeInTime, data.FadeOutTime, data.Duration, data.Strength);
        EndAfter(data.Duration);
    }

    protected override void End() => CameraMgr.Instance?.HideColors(this);
}
