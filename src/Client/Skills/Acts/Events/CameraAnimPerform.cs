/*
 * Starts one camera movement on the camera manager when the event triggers; the mode number in the
 * data picks which. The clip is loaded once, when the event is made. The movement is handed over
 * whole, with its times and strengths, so no later step here follows it.
 */
using Client.Cameras;
using Client.Skills.Units;
using Engine.Animation;

namespace Client.Skills.Acts.Events;

/// <summary>Moves the camera by a clip, or lets it shake, quake or push forward. It goes on when the act ends.</summary>
public sealed class CameraAnimPerform(CameraAnimPerformData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private readonly AnimationClip? _clip = LoadAsset<AnimationClip>(data.ClipName);

    protected override void OnTrigger()
    {
        if (CameraMgr.Instance is not { } cameras)
            return;
        // Runs before the mode is looked at, so a clip event whose clip doesn't exist still resets
        // the camera.
        cameras.Reset();
        switch ((CameraAnimMode)data.Mode)
        {
            case CameraAnimMode.Clip:
                if (_clip.Exists())
                    cameras.PlayCameraAnimation(_clip);
                break;
            case CameraAnimMode.Shake:
                cameras.PlayCameraShake(data.Time, data.Decrease, data.Amount);
                break;
            case CameraAnimMode.Quake:
                cameras.PlayCameraQuake(data.QuakeDuration, data.QuakeDecay, data.QuakeStrength, data.WeightX, data.WeightY, data.WeightZ);
                break;
            // Push (2) has no case of its own and lands here, as 7 would.
            default:
                cameras.PlayCameraPush(data.Time, data.PushInTime, data.ReturnTime, data.PushInExponent, data.Decrease, data.Amount, data.Lift);
                break;
        }
    }
}
