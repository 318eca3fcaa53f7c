namespace Tools.SkillPreview;

/// <summary>A monster. Nothing but the designers reads it.</summary>
public sealed class MonsterSheetData : SkillDataBase
{
    public string name = "";
    public int level;
    public float scale;
    public string model = "";
}
