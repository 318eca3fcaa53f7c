namespace Tools.SkillPreview;

/// <summary>A movement of the caster during a skill.</summary>
public sealed class SkillMoveData
{
    internal const int Straight = 8, AlsoStraight = 25;

    /// <summary>0 ends the list; 8 and 25 go straight on, 9 and 26 towards the first target.</summary>
    [Label("位移类型")] public int move_type;

    /// <summary>From the cast on.</summary>
    [Label("位移开始（毫秒）")] public int move_point;

    /// <summary>Added to the way to the target; negative stops before it.</summary>
    [Label("距离修正")] public float adjust_distance;

    /// <summary>The way, or its upper limit when there is a target.</summary>
    [Label("位移距离")] public float move_distance;
    [Label("位移时长（毫秒）")] public int move_time;

    internal bool IsToTarget => move_type is 9 or 26;
}
