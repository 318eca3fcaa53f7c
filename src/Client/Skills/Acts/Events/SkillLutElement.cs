using Client.Cameras;
using Client.Skills.Acts.Records;
using Client.Skills.Units;
using Engine.Rendering.Textures;

namespace Client.Skills.Acts.Events;

/// <summary>Gives the whole picture other colours for a while.</summary>
public sealed class SkillLutElement(SkillLutElementData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private readonly Texture? _colors = LoadAsset<Texture>(data.Texture);
    private float? _endTime; // none: the colours are the usual ones

    public override void Tick(float localTime)
    {
        base.Tick(localTime);
        if (localTime >= _endTime)
            Release();
    }

    public override void OnTrigger()
    {
        if (!_colors.Exists() || CameraMgr.Instance is not { } cameras)
            return;
        cameras.SetLutTexture(_colors);
        cameras.SetChangeLutContribution(data.FadeInTime, data.FadeOutTime, data.Duration, data.Strength);
        _endTime = CurrentTime + data.Duration;
    }

    public override void Stop()
    {
        base.Stop();
        Release();
    }

    public override void Release()
    {
        if (_endTime is not null)
            CameraMgr.Instance?.ResetLut();
        _endTime = null;
    }
}
