using Client.Cameras;
using Client.Skills.Acts.Records;
using Client.Skills.Units;
using Engine.Tweens;

namespace Client.Skills.Acts.Events;

/// <summary>Lets the camera glide to the performer, or to the middle between him and his targets, until the act ends.</summary>
public sealed class PerformCameraMove(PerformCameraMoveData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private const int ToSomebody = 0, Home = 1;
    private const int Performer = 0, Middle = 1;

    private Tween? _glide; // none: the camera is where it belongs

    protected override IReadOnlySet<SkillWinType> WinTypes => FirstWindow;

    private static Transform? Rig => CameraMgr.Instance?.GetCamera()?.Transform.Parent;

    public override void OnTrigger()
    {
        if (Rig is not { } rig || data.Type is not (ToSomebody or Home))
            return;
        Vector3 end = data.Type == Home
            ? ModelDisplaySlots.Instance.GetCamRootPosition()
            : FindFocus() + Axis.Up * data.Height - rig.Forward * data.BackDistance + new Vector3(data.ValueD, data.ValueE, data.ValueF);
        _glide?.Kill();
        _glide = Tween.Move(rig, end, data.MoveTime);
    }

    public override void Stop()
    {
        base.Stop();
        Release();
    }

    public override void Release()
    {
        if (_glide is null)
            return;
        _glide.Kill();
        _glide = null;
        if (Rig is { } rig)
            rig.Position = ModelDisplaySlots.Instance.GetCamRootPosition();
    }

    private Vector3 FindFocus()
    {
        Vector3 place = Owner.GetWorldPosition();
        if (data.SubType != Middle)
            return data.SubType == Performer ? place : Vector3.Zero;
        Vector3 farthest = Vector3.Zero;
        float distance = 0f; // along the rows of the stage
        foreach (SkillPreviewActorBuilder target in Targets)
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
