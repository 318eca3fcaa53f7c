namespace Client.Skills.Tables;

/// <summary>What an object does that a skill has summoned or thrown.</summary>
[ForScripts]
public sealed class VXSubObjSkill
{
    public int ID { get; set; }

    public List<VXPerform> PerformList { get; set; } = [];
}
