namespace Tools.SkillPreview;

/// <summary>The place of a resource. Nothing but the designers reads it.</summary>
public sealed class ResPathSheetData : SkillDataBase
{
    public string path = "";
}
