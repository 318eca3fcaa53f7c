using Client.Core;

namespace Tools.SkillPreview.Stage;

/// <summary>Runs the stage on which designers try skills out: reads their sheets, then moves everybody each frame.</summary>
public sealed class SkillPlayScene : ScriptComponent
{
    public override void OnStart()
    {
        Singleton<SkillPlayScene>.Current?.GameObject.Destroy(); // the scene was opened again, and two would make everything twice as fast
        Singleton<SkillPlayScene>.Current = this;
        GameObject.SurvivesSceneLoads = true;
        SkillExcelLoader.Instance.Load();
    }

    public override void OnFrame()
    {
        SkillPlaySceneHelper.Instance.Tick();
        SkillPlayList.Instance.Tick();
    }
}
