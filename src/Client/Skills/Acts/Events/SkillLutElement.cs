using Client.Cameras;
using Client.Skills.Acts.Records;
using Client.Skills.Units;
using Engine.Rendering.Textures;

namespace Client.Skills.Acts.Events;

/// <summary>Gives the whole picture other colours for a while.</summary>
public sealed class SkillLutElement(SkillLutElementData data, SkillPreviewActorBuilder owner) : ColorTableEvent(data, owner)
{
    private readonly Texture? _colors = LoadAsset<Texture>(data.Texture);

    public override void OnTrigger()
    {
        if (!_colors.Exists() || CameraMgr.Instance is not { } cameras)
            return;
        cameras.SetLutTexture(_colors);
        cameras.SetChangeLutContribution(data.FadeInTime, data.FadeOutTime, data.Duration, data.Strength);
        ShowFor(data.Duration);
    }
}
