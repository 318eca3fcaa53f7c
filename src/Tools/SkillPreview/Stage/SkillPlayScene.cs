namespace Tools.SkillPreview.Stage;

/// <summary>Runs the stage on which designers try skills out: reads their sheets, then moves everybody each frame.</summary>
public sealed class SkillPlayScene : ScriptComponent
{
    private static SkillPlayScene? _running;

    public override void OnStart()
    {
        if (_running.Exists())
            _running.GameObject.Destroy(); // the scene was opened again, and two would make everything twice as fast
        _running = this;
        GameObject.SurvivesSceneLoads = true;
        SkillExcelLoader.Instance.Load();
    }

    public override void OnFrame()
    {
        SkillPlaySceneHelper.Instance.Tick();
        SkillPlayList.Instance.Tick();
    }
}
