using Client.Cameras;
using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Lets the player look from a point of the performer's model for a while, or until that goes.</summary>
public sealed class SkillActionCameraEffect(SkillActionCameraEffectData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private readonly Transform? _point = data.CameraName == "" ? null : SkillActFactory.FindChildComponent<Transform>(owner.GetModelObject(), data.CameraName);

    /// <remarks>Without its point the event is left out of a saved act.</remarks>
    public override SkillPerformEventData? GetData() => _point is null ? null : base.GetData();

    protected override void OnTrigger()
    {
        IsShowing = _point.Exists();
        if (!_point.Exists() || CameraMgr.Instance is not { } cameras || cameras.GetCamera() is not { } lens)
            return;
        _point.GameObject.Destroying += Finish; // there is nothing left to look from
        cameras.ChangeCameraParent(_point);
        cameras.ChangeCameraParentFOV_NF(Given(data.ValueA, lens.FieldOfView), Given(data.ValueB, lens.NearPlane), Given(data.ValueC, lens.FarPlane));
        EndAfter(data.Duration);
    }

    protected override void End()
    {
        _point.IfExists()?.GameObject.Destroying -= Finish;
        if (_point is not null)
            CameraMgr.Instance?.LeaveCameraParent(_point);
    }

    /// <summary>What the file leaves out stays as it is.</summary>
    private static float Given(float value, float usual) => value > 0f ? value : usual;
}
