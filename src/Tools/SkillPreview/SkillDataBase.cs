using System.Text.Json;

namespace Tools.SkillPreview;

/// <summary>A row of a designers' sheet. Each public field is filled from the column with its name; lengths of time are in milliseconds.</summary>
public abstract class SkillDataBase
{
    private static readonly JsonSerializerOptions WithFields = new() { IncludeFields = true };

    [Label("编号")] public int id;

    /// <summary>A copy that shares nothing with this record.</summary>
    public SkillDataBase Clone()
        => (SkillDataBase)JsonSerializer.Deserialize(JsonSerializer.Serialize(this, GetType(), WithFields), GetType(), WithFields)!;
}
