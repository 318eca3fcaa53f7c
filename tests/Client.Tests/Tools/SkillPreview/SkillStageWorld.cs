using System.Text;
using Client.Tests.Res;
using Engine.Assets;
using Engine.Collisions;
using Packer;
using Tools;
using Tools.SkillPreview;
using Tools.SkillPreview.Stage;
using Tools.SkillPreview.Units;

namespace Client.Tests.Tools.SkillPreview;

/// <summary>A stage for skills on level ground at height 2, with sheets and acts as texts.</summary>
public sealed class SkillStageWorld : IDisposable
{
    public const float Ground = 2f;

    private readonly ResourceWorld _world = new();
    private readonly string _oldData = AppPaths.Data;
    private readonly string _folder = Directory.CreateTempSubdirectory("stage").FullName;

    public SkillStageWorld(params (string Name, string Text)[] sheets)
    {
        AppPaths.Data = Path.Join(_folder, "project/client/data");
        foreach (string name in (string[])["Skill", "SkillCondition", "Buff", "技能召唤物", "G-怪物总表", "ResPathConfig"])
            Write($"workbooks/{name}.txt", sheets.FirstOrDefault(sheet => sheet.Name == name).Text ?? "id", "id");
        WorkbookBuilder.Refresh(Path.Join(_folder, "workbooks"), Workbook.Folder);
        new GameObject("Ground") { Layer = Layers.FromName("Terrain") }.AddComponent<BoxCollider>().Size = new(100f, 2f * Ground, 100f);
        new GameObject("Stage").AddComponent<SkillPlayScene>();
        Player = SkillPlaySceneHelper.Instance.SetMainUnit(new() { skillIds = [1, 2] });
        Player.SetRootPose(new(0f, Ground, 0f), Quaternion.Identity);
        Run(0f); // everything starts
    }

    public SkillPreviewPlayer Player { get; }

    public void Dispose()
    {
        AppPaths.Data = _oldData;
        _world.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    public SkillPreviewPlayer AddMonster(Vector3 position)
    {
        SkillPreviewPlayer monster = SkillPlaySceneHelper.Instance.AddMonster(new());
        monster.GetModelTransform().Parent!.Position = position;
        return monster;
    }

    public void WriteAct(string name, string text) => Write($"project/client/data/SkillConfig/{name}.txt", text);

    /// <summary>Runs frames of a fiftieth of a second; at least one.</summary>
    public void Run(float seconds) => _world.RunFrames(Math.Max(1, (int)MathF.Round(seconds / 0.02f)));

    private void Write(string path, params string[] sheets)
    {
        string file = Path.Join(_folder, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, string.Join("\n\n", sheets), Encoding.UTF8);
    }
}
