namespace Tools.SkillPreview;

/// <summary>The second sheet of the skills. Nothing but the designers reads it.</summary>
public sealed class SkillNoteData : SkillDataBase
{
    public string text = "";
}
