namespace Client.Skills.Tables;

/// <summary>A skill as the game's rules see it. Its parts run one after the other.</summary>
[ForScripts]
public sealed class VXSkill
{
    private const int StartedByClient = 4, RunByClient = 1; // among the types

    public int Type { get; set; }

    public int ID { get; set; }

    public string? Name { get; set; }

    public int Rank { get; set; }

    public int CtrlRank { get; set; }

    /// <summary>Whether it can be used while somebody else controls the actor.</summary>
    public bool CastInCtrl { get; set; }

    public bool CanPushMove { get; set; }

    public List<VXPerform> PerformList { get; set; } = [];

    public int PerformCount { get; set; }

    public List<VXSkillMoveJumpInfo> SkillMoveJumpInfoList { get; set; } = [];

    /// <summary>Whether the skill carries its caster elsewhere; the values up to <see cref="MultiMove"/> tell how.</summary>
    public bool ChangeSelfPos { get; set; }

    public int ChangeSelfPosPerformIdx { get; set; }

    public int ChangeSelfPosType { get; set; }

    public float DistToDestRatio { get; set; }

    public float MinDisplace { get; set; }

    public float MaxDisplace { get; set; }

    public int CooldownID { get; set; }

    public float CooldownTime { get; set; }

    public bool Passable { get; set; }

    public bool ServerMove { get; set; }

    public bool MultiMove { get; set; }

    /// <summary>Seconds of all parts, as the file has them.</summary>
    public float TTL { get; set; }

    public List<string> ForceParams { get; set; } = [];

    public bool StartByClient => Type is RunByClient or StartedByClient;

    public bool UpdateByClient => Type == RunByClient;

    public bool StopByClient => Type == RunByClient;

    public int GetSkillType() => Type;

    public int GetID() => ID;

    public string? GetName() => Name;

    public int GetRank() => Rank;

    public bool ContainsPerform(int performId) => PerformList.Exists(perform => perform.ID == performId);

    /// <param name="index">Counted from 0.</param>
    public VXPerform? GetPerform(int index)
    {
        if (index >= 0 && index < PerformList.Count)
            return PerformList[index];
        Log.Info($"Failed to get perform, skill ID: {ID}, perform index: {index}");
        return null;
    }

    /// <summary>Seconds of all parts, as they are now.</summary>
    public float GetLifeTime() => PerformList.Sum(perform => perform.TTL);

    /// <summary>The part behind the last one with an id.</summary>
    public VXPerform? GetNextPerform(int performId)
    {
        int last = PerformList.FindLastIndex(perform => perform.ID == performId);
        return GetPerform(last < 0 ? -1 : last + 1);
    }

    /// <summary>How many seconds ago the animation began that a part goes on with; 0 for a part with its own.</summary>
    public float GetGfxAddonDelayTime(int performIndex)
    {
        float seconds = 0f;
        for (int i = performIndex; GetPerform(i) is { AnmName: "" } && i > 0; i--)
            seconds += PerformList[i - 1].TTL;
        return seconds;
    }

    /// <summary>The first jump within a part.</summary>
    [NotForScripts]
    public VXSkillMoveJumpInfo? FindMoveJumpInfo(int performIdx) => SkillMoveJumpInfoList.Find(jump => jump.PerformIdx == performIdx);
}
