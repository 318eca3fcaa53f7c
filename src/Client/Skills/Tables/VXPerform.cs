namespace Client.Skills.Tables;

/// <summary>A part of a skill: one animation, with its effects and sounds and what it does to whoever is struck.</summary>
[ForScripts]
public sealed class VXPerform
{
    /// <summary>How many effects and how many sounds a part can have; 0 stands for none.</summary>
    public const int FxIDNum = 4;

    public int Type { get; set; }

    public int Type2 { get; set; }

    public int ID { get; set; }

    /// <summary>In seconds.</summary>
    public float TTL { get; set; }

    /// <summary>An empty name goes on with the animation of the part before.</summary>
    public string? AnmName { get; set; }

    public int CtrlType { get; set; }

    public int CtrlArg { get; set; }

    public bool Grab { get; set; }

    public int[] SkillGfxIDs { get; set => field = Four(value); } = new int[FxIDNum];

    public int[] SkillSfxIDs { get; set => field = Four(value); } = new int[FxIDNum];

    public bool Weak { get; set; }

    public int AttackType { get; set; }

    public int Att { get; set; }

    public int HitGfxID { get; set; }

    public int HitSfxID { get; set; }

    public float ShoutOdds { get; set; }

    public int GetHitGfxID() => HitGfxID;

    public int GetAttID() => Att;

    private static int[] Four(int[] ids)
    {
        Array.Resize(ref ids, FxIDNum);
        return ids;
    }
}
