using Client.Input;
using Engine.Input;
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
        Vector2 way = IsDragging ? PulledWay : HeldWay();
        if (way != default)
            main.PostEvent(new SkillJoystickEventArgs(OnGround(way) * _speed));
        else if (main.GetStateKind() == SkillUnitStateKind.Move)
            main.ChangeState(SkillUnitStateKind.Idle);
    }

    /// <summary>Of several keys the first counts.</summary>
    private static Vector2 HeldWay()
        => TouchInput.GetKey(KeyCode.W) ? new(0f, 1f)
            : TouchInput.GetKey(KeyCode.A) ? new(-1f, 0f)
            : TouchInput.GetKey(KeyCode.S) ? new(0f, -1f)
            : TouchInput.GetKey(KeyCode.D) ? new(1f, 0f)
            : default;
}
