/*
 * Starts a glide on the camera manager when triggered and sends the camera home at the end,
 * passing itself along both times as the one who asked. The type picks the goal, and for a focus
 * glide the subtype picks the point that the goal is measured from.
 */
using Client.Cameras;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Lets the camera glide to the performer, or to the middle between him and his targets, until the act ends.</summary>
public sealed class PerformCameraMove(PerformCameraMoveData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    protected override void OnTrigger()
    {
        if (CameraMgr.Instance is not { } cameras)
            return;
        IsShowing = true;
        switch ((CameraMoveType)data.Type)
        {
            case CameraMoveType.Focus:
                Vector3 offset = new(data.ValueD, data.ValueE, data.ValueF);
                // Back is against the camera's present view, while the offset follows the world's
                // axes.
                cameras.GlideTo(this, FindFocus() + Axis.Up * data.Height - cameras.Forward * data.BackDistance + offset, data.MoveTime);
                break;
            case CameraMoveType.Home:
                cameras.GlideHome(this, ModelDisplaySlots.Instance.GetCamRootPosition(), data.MoveTime);
                break;
            default:
                // An unknown type starts no glide, so the mark set above is taken back.
                IsShowing = false;
                break;
        }
    }

    protected override void End() => CameraMgr.Instance?.ComeHome(this, ModelDisplaySlots.Instance.GetCamRootPosition());

    private Vector3 FindFocus()
    {
        Vector3 position = Owner.GetWorldPosition();
        if ((CameraMoveFocus)data.SubType != CameraMoveFocus.Midpoint)
            return (CameraMoveFocus)data.SubType == CameraMoveFocus.Owner ? position : Vector3.Zero;
        // With the performer at X 4 and targets at 1 and -3, the distances are 3 and 7, so -3 wins
        // and the middle is at 0.5. DefaultIfEmpty supplies a zero vector when no target is left,
        // as MaxBy would throw on an empty row.
        Vector3 farthest = Targets.Select(pair => pair.Target.GetWorldPosition())
            .Where(other => other.X != position.X) // along the rows of the stage
            .DefaultIfEmpty()
            .MaxBy(other => MathF.Abs(other.X - position.X));
        return (farthest + position) / 2f;
    }
}
