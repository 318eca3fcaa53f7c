namespace Tools.SkillPreview;

/// <summary>A monster. Nothing but the designers reads it.</summary>
public sealed class MonsterSheetData : SkillDataBase
{
    [Label("名称")] public string name = "";
    [Label("等级")] public int level;
    [Label("缩放")] public float scale;
    [Label("模型")] public string model = "";
}
