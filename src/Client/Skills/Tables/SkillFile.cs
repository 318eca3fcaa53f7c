using System.Xml.Linq;
using Client.Core;

namespace Client.Skills.Tables;

/// <summary>Reads the elements of the skill files.</summary>
internal static class SkillFile
{
    /// <summary>The skill alone, without its parts.</summary>
    public static VXSkill ReadSkill(XElement element) => new()
    {
        Type = element.Int("Type"),
        ID = element.Int("ID"),
        Name = element.Text("Name"),
        Rank = element.Int("Rank"),
        CtrlRank = element.Int("CtrlRank"),
        CastInCtrl = Flag(element, "CastInCtrl"),
        CanPushMove = Flag(element, "Move"),
        MinDisplace = element.Float("MinDistance"),
        MaxDisplace = element.Float("MaxDistance"),
    };

    public static VXPerform ReadPerform(XElement element) => new()
    {
        Type = element.Int("Type"),
        Type2 = element.Int("PerformType"),
        ID = element.Int("ID"),
        TTL = element.Float("Time"),
        AnmName = element.Text("AnmName"),
        CtrlType = element.Int("CtrlType1"),
        CtrlArg = element.Int("CtrlType2"),
        Grab = element.Int("IsGrab") != 0,
        SkillGfxIDs = ReadIds(element, "SkillGfxID"),
        SkillSfxIDs = ReadIds(element, "SkillSfxID"),
        Weak = element.Int("IsWeak") != 0,
        AttackType = element.Int("AttackType"),
        Att = element.Int("Att"),
        HitGfxID = element.Int("HitGfx"),
        HitSfxID = element.Int("HitSfx"),
        ShoutOdds = element.Float("ShoutOdds"),
    };

    public static void ReadDisplacement(VXSkill skill, XElement element)
    {
        skill.ChangeSelfPos = true;
        skill.ChangeSelfPosPerformIdx = element.Int("PerformIdx");
        skill.ChangeSelfPosType = element.Int("Type");
        skill.DistToDestRatio = element.Float("DistToDestRatio");
        skill.MinDisplace = element.Float("MinDisplace");
        skill.MaxDisplace = element.Float("MaxDisplace");
        skill.Passable = element.Int("Pass") == 1;
        skill.ServerMove = element.Int("ServerMove") == 1;
        skill.MultiMove = element.Int("MultiMove") == 1;
    }

    public static VXSkillMoveJumpInfo ReadJump(XElement element) => new()
    {
        Type = element.Int("Type"),
        PerformIdx = element.Int("PerformIdx"),
        BeginTime = element.Float("BeginTime"),
        EndTime = element.Float("EndTime"),
        UpTimeRatio = element.Float("UpTimeRatio"),
        UpDisplace = element.Float("UpAcceleration"), // the files keep the name of an older meaning
    };

    public static VXSkillGfx ReadGfx(XElement element) => new()
    {
        ID = element.Int("ID"),
        FilePath = element.Text("FilePath"),
        BornTime = element.Float("Time"),
        RefBone = element.Text("RefBone"),
        Pos = new(element.Float("Pos_x"), element.Float("Pos_y"), element.Float("Pos_z")),
        Rot = new(element.Float("Rot_x"), element.Float("Rot_y"), element.Float("Rot_z")),
        AutoPosRot = element.Int("AutoPosRot"),
        AsChild = element.Bool("AsChild"),
        SkillTargetPos = element.Bool("SkillTargetPos"),
        AnmScope = element.Bool("AnmScope"),
    };

    public static VXSubObjSkill ReadSubObjectSkill(XElement element) => new()
    {
        ID = element.Int("ID"),
        PerformList = [.. element.Elements("Perform").Select(perform => new VXPerform
        {
            Type = perform.Int("Type"),
            ID = perform.Int("ID"),
            SkillGfxIDs = [perform.Int("GfxID")],
            HitGfxID = perform.Int("HitGfx"),
            HitSfxID = perform.Int("HitSfx"),
        })],
    };

    /// <summary>Attributes that are numbered from 1.</summary>
    private static int[] ReadIds(XElement element, string name)
        => [.. Enumerable.Range(1, VXPerform.FxIDNum).Select(number => element.Int($"{name}{number}"))];

    /// <summary>A number other than 0; it may be left empty.</summary>
    private static bool Flag(XElement element, string attribute) => element.Text(attribute) is not (null or "") && element.Int(attribute) != 0;
}
