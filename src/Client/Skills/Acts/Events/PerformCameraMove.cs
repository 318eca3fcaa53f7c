using Client.Cameras;
using Client.Skills.Acts.Records;
using Client.Skills.Units;
using Engine.Tweens;

namespace Client.Skills.Acts.Events;

/// <summary>Lets the camera glide to the performer, or to the middle between him and his targets, until the act ends.</summary>
public sealed class PerformCameraMove(PerformCameraMoveData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private Tween? _glide;

    protected override IReadOnlySet<SkillWinType> WinTypes => FirstWindow;

    private static Transform? Rig => CameraMgr.Instance?.GetCamera()?.Transform.Parent;

    protected override void OnTrigger()
    {
        IsShowing = Rig is not null && data.Type is (int)CameraMoveType.Focus or (int)CameraMoveType.Home;
        if (!IsShowing)
            return;
        Vector3 end = (CameraMoveType)data.Type == CameraMoveType.Home
            ? ModelDisplaySlots.Instance.GetCamRootPosition()
            : FindFocus() + Axis.Up * data.Height - Rig!.Forward * data.BackDistance + new Vector3(data.ValueD, data.ValueE, data.ValueF);
        _glide = Tween.Move(Rig!, end, data.MoveTime);
    }

    protected override void End()
    {
        _glide?.Kill();
        if (Rig is { } rig)
            rig.Position = ModelDisplaySlots.Instance.GetCamRootPosition();
    }

    private Vector3 FindFocus()
    {
        Vector3 place = Owner.GetWorldPosition();
        if ((CameraMoveFocus)data.SubType != CameraMoveFocus.Midpoint)
            return (CameraMoveFocus)data.SubType == CameraMoveFocus.Owner ? place : Vector3.Zero;
        Vector3 farthest = Vector3.Zero;
        float distance = 0f; // along the rows of the stage
        foreach ((_, SkillPreviewActorBuilder target) in Targets)
        {
            Vector3 other = target.GetWorldPosition();
            if (MathF.Abs(other.X - place.X) <= distance)
                continue;
            distance = MathF.Abs(other.X - place.X);
            farthest = other;
        }
        return (farthest + place) / 2f;
    }
}
