using Tools.SkillPreview.Units;
using Tools.Stages;

namespace Tools.SkillPreview.Stage;

/// <summary>Runs the main unit about by a knob or the keys W, A, S and D, and turns the camera.</summary>
public sealed class SkillJoysticks : StageControls
{
    public override void OnDragDirBtnEnd()
    {
        base.OnDragDirBtnEnd();
        SkillPlaySceneHelper.Instance.GetMainUnit()?.ChangeState(SkillUnitStateKind.Idle);
    }

    public override void OnFrame()
    {
        if (SkillPlaySceneHelper.Instance.GetMainUnit() is not { } main)
            return;
        if (!IsDragging)
            ReleaseKnob();
        Vector2 direction = IsDragging ? PulledDirection : HeldDirections.FirstOrDefault(); // of several keys the first counts
        if (direction != default)
            main.PostEvent(new SkillJoystickEventArgs(OnGround(direction) * _speed));
        else if (main.GetStateKind() == SkillUnitStateKind.Move)
            main.ChangeState(SkillUnitStateKind.Idle);
    }
}
