using Client.Cameras;
using Client.Skills.Acts.Records;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Blurs the picture or darkens its edges. It goes on when the act ends.</summary>
/// <remarks>With too few parameters nothing is shown.</remarks>
public sealed class CameraPerform(PerformSubList data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private const int RadialBlur = 0, Vignette = 1, Vignette2 = 2;

    protected override IReadOnlySet<SkillWinType> WinTypes => FirstWindow;

    public override void OnTrigger()
    {
        if (CameraMgr.Instance is not { } cameras)
            return;
        if (data is { CameraEffect: RadialBlur, Params: [var time, var step, var strength, ..] })
            cameras.PlayRadialBlurExr(time, step, strength);
        else if (data is { CameraEffect: Vignette or Vignette2, Params: [var duration, var change, var r, var g, var b, var a, var darkest, ..] })
        {
            if (data.CameraEffect == Vignette)
                cameras.PlayVignette(duration, change, r, g, b, a, darkest);
            else
                cameras.PlayVignette2(duration, change, r, g, b, a, darkest);
        }
    }
}
