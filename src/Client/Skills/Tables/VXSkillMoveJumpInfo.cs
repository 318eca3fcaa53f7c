namespace Client.Skills.Tables;

/// <summary>A jump within a part of a skill.</summary>
[ForScripts]
public sealed class VXSkillMoveJumpInfo
{
    public int Type { get; set; }

    /// <summary>The part of the skill, counted from 0.</summary>
    public int PerformIdx { get; set; }

    /// <summary>In seconds.</summary>
    public float BeginTime { get; set; }

    /// <inheritdoc cref="BeginTime"/>
    public float EndTime { get; set; }

    /// <summary>The share of that time in which it goes up.</summary>
    public float UpTimeRatio { get; set; }

    public float UpDisplace { get; set; }
}
