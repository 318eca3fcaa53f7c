using Client.Cameras;
using Client.Skills.Units;
using Engine.Device;

namespace Tools.SkillPreview.Stage;

/// <summary>Runs the units of the skill editor.</summary>
public sealed class SkillEditorScene : ScriptComponent
{
    private static readonly PerWorld<Action?> Quit = new();

    /// <summary>Runs once when the program ends, for tools that have something to save.</summary>
    public static Action? QuitAction { get => Quit.Value; set => Quit.Value = value; }

    public override void OnStart()
    {
        Screen.TargetFrameRate = 60;
        CameraMgr.Instance?.Init();
    }

    public override void OnFrame() => SkillEditorHelper.Instance.Update();

    public override void OnQuit()
    {
        Action? quit = QuitAction;
        QuitAction = null;
        quit?.Invoke();
    }
}
