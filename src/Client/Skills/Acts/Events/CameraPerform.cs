/*
 * Turns an effect number and a list of floats into one call on the camera manager when the event
 * triggers. The list is read by position, and the pattern that checks its length also names its
 * parts.
 */
using Client.Cameras;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Blurs the picture or darkens its edges. It goes on when the act ends.</summary>
/// <remarks>With too few parameters nothing is shown.</remarks>
public sealed class CameraPerform(CameraPerformData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    protected override void OnTrigger()
    {
        if (CameraMgr.Instance is not { } cameras)
            return;
        switch ((CameraScreenEffect)data.CameraEffect, data.Params)
        {
            // The default list gives time 2, step 0.01 and strength 0.14; entries after the third
            // are ignored.
            case (CameraScreenEffect.RadialBlur, [var time, var step, var strength, ..]):
                cameras.PlayRadialBlurExr(time, step, strength);
                break;
            // Needs seven entries, so the default three match no case.
            case (CameraScreenEffect.Vignette, [var time, var step, var r, var g, var b, var a, var darkest, ..]):
                cameras.PlayVignette(time, step, r, g, b, a, darkest);
                break;
            case (CameraScreenEffect.Vignette2, [var time, var step, var r, var g, var b, var a, var darkest, ..]):
                cameras.PlayVignette2(time, step, r, g, b, a, darkest);
                break;
        }
    }
}
