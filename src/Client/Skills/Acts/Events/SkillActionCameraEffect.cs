using Client.Cameras;
using Client.Skills.Acts.Records;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Lets the player look from a point of the performer's model for a while.</summary>
public sealed class SkillActionCameraEffect(SkillEventData6 data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private readonly Transform? _point = data.CameraName == "" ? null : SkillActFactory.FindChildComponent<Transform>(owner.GetModelObject(), data.CameraName);
    private float? _endTime; // none: the camera is where it belongs

    protected override IReadOnlySet<SkillWinType> WinTypes => FirstWindow;

    public override void Tick(float localTime)
    {
        base.Tick(localTime);
        if (localTime >= _endTime)
            Stop();
    }

    public override void OnTrigger()
    {
        if (!_point.Exists() || CameraMgr.Instance is not { } cameras)
            return;
        cameras.ChangeCameraParent(_point);
        cameras.ChangeCameraParentFOV_NF(data.ValueA, data.ValueB, data.ValueC);
        _endTime = CurrentTime + data.Duration;
    }

    public override void Stop()
    {
        base.Stop();
        CameraMgr.Instance?.ResetCameraParent();
        _endTime = null;
    }

    public override void Release()
    {
        if (_endTime is not null)
            Stop();
    }

    /// <remarks>Without its point the event is left out of a saved act.</remarks>
    public override SkillPerformEventData? GetData() => _point is null ? null : base.GetData();
}
