/*
 * Checks what scripts can read from the skill tables once the manager has loaded them. The
 * constructor writes four small XML tables and creates the manager and a joining helper as Lua
 * globals, but loads nothing, so a test has to call Init before it reads. The first theory reads
 * the tables as they stand. The second replaces one table before Init and looks at the answer and
 * at what the manager still knows.
 */
using Client.Tests.Core;
using Client.Tests.Lua;

namespace Client.Tests.Skills.Tables;

public sealed class VXSkillManagerTests : IDisposable
{
    private readonly ResourceFolder _resources = new();
    private readonly ScriptHost _scripts = new();

    public VXSkillManagerTests()
    {
        // Note isn't a Perform, so PerformCount is 3, and the empty Force of 12 is passed over, so
        // the forces read "push 3 up". Delays add up by position: for 2 it is 0.5 + 0.3 = 0.8.
        Write("SkillData_1", """
            <skill ID="1" Type="4" Name="刺" Rank="3" Move="" CastInCtrl="2" MinDistance="5" MaxDistance="9">
              <Perform ID="11" Type="7" PerformType="8" Time="0.5" AnmName="a" SkillGfxID1="70" SkillGfxID4="73" IsGrab="1" Force="push 3"/>
              <Perform ID="12" Time="0.3" AnmName="" Force=""/>
              <Note/>
              <Perform ID="13" Time="0.2" AnmName="" Force="up"/>
              <ChangeSelfPosInfo PerformIdx="1" MinDisplace="2" Pass="1"/>
              <MoveJumpInfo PerformIdx="1" Type="2" BeginTime="0.1" EndTime="0.4" UpTimeRatio="0.5" UpAcceleration="1.5"/>
            </skill>
            """);
        // Perform 11 comes a second time here. The one read earlier stays, so this skill lasts 0.5
        // and not 9, but its own force "pull" is kept.
        Write("SkillData_2", """<skill ID="2" Type="1"><Perform ID="11" Time="9" AnmName="b" Force="pull"/></skill>""");
        Write("SkillGfxData", """<fx ID="70" FilePath="fx/slash" Time="0.25" Pos_y="1.5" AsChild="True"/>""");
        Write("SubObjectSkillData_1", """<skill ID="5"><Perform ID="51" GfxID="70" HitGfx="71"/></skill>""");
        // table.concat takes only strings and numbers, so the rows wrap booleans and nil in
        // tostring. A call with several results hands them all over only as the last argument.
        _scripts.Run("""
            skills = mtVXSkillManager.Create()
            function all(...) return table.concat({ ... }, " ") end
            """);
    }

    public void Dispose()
    {
        _scripts.Dispose();
        _resources.Dispose();
    }

    /// <summary>
    /// 0.10000000149012 is 0.1 held in single precision, then widened to a Lua number and printed
    /// with 14 digits.
    /// </summary>
    [Theory]
    [InlineData("skill.Name, skill.Rank, tostring(skill.CastInCtrl), tostring(skill.CanPushMove), tostring(skill.Passable)", "刺 3 true false true")]
    [InlineData("skill:GetDistanceRange()", "2 0")] // the change of place has a range of its own
    [InlineData("skill:GetForceParams()", "push 3 up")]
    [InlineData("skill:GetMoveJumpInfo(1)", "2 0.10000000149012 0.40000000596046 0.5 1.5")]
    [InlineData("tostring(skill:GetMoveJumpInfo(0)), tostring(skill:GetNextPerform(13)), skill:GetNextPerform(11).ID", "nil nil 12")]
    [InlineData("skill.PerformCount, skill:GetLifeTime() == skill.TTL and 1, tostring(skill.StartByClient), tostring(skill.StopByClient)", "3 1 true false")]
    [InlineData("string.format('%.2f', skill:GetGfxAddonDelayTime(2)), skill:GetGfxAddonDelayTime(0)", "0.80 0")]
    [InlineData("skills:GetPerform(11):get_type()", "7 8")]
    [InlineData("skills:GetPerform(11):get_skill_gfx_ids()", "70 0 0 73")]
    [InlineData("skills:GetPerform(11).SkillGfxIDs[4], skills:GetPerform(11):get_anm_name(), skills:GetPerform(11).FxIDNum", "73 a 4")]
    [InlineData("skills:GetSkill(2).TTL, skills:GetSkill(2):GetForceParams()", "0.5 pull")] // shares the part, not the force
    [InlineData("skills:GetSkillGfx(70).FilePath, skills:GetSkillGfx(70).Pos.y, tostring(skills:GetSkillGfx(70).AsChild)", "fx/slash 1.5 true")]
    [InlineData("skills:GetSubObjectSkill(5).PerformList[1].SkillGfxIDs[1], skills:GetSubObjectPerform(51):GetHitGfxID()", "70 71")]
    [InlineData("tostring(skills:GetSkill(9)), tostring(skills:GetSkillGfx(0)), tostring(skills:HasSkillGfx(71))", "nil nil false")]
    public void ScriptsReadTheTables(string values, string expected)
    {
        Assert.Equal("true", _scripts.Run("return skills:Init()"));
        Assert.Equal(expected, _scripts.Run($"local skill = skills:GetSkill(1) return all({values})"));
    }

    [Theory]
    [InlineData("SkillData_2", "<skill ID='1'/>", "false", "刺")]
    [InlineData("SkillGfxData", "<fx ID='1'/><fx ID='1'/>", "false", "刺")]
    [InlineData("SubObjectSkillData_1", "<skill ID='1'/><skill ID='1'/>", "false", "刺")]
    [InlineData("SkillData_2", "<skill ID='3'>", "'skill'", "刺")]
    [InlineData("SkillData_2", "<skill ID='3'><Perform ID='4'/></skill>", "no force", "刺")]
    [InlineData("SkillData_1", "<skill ID='1' Name='x' Rank=''/>", "''", "nil")]
    [InlineData("SkillGfxData", "<fx ID='1' AsChild='1'/>", "Boolean", "刺")]
    public void FaultsStopTheLoadingAndKeepWhatCameBefore(string table, string records, string answer, string name)
    {
        Write(table, records);
        // A repeated ID makes Init return false, a broken record makes it raise an error. Behind
        // pcall both are the second result, so one row can name either.
        Assert.Contains(answer, _scripts.Run("return select(2, pcall(skills.Init, skills))"));
        Assert.Equal(name, _scripts.Run("return (skills:GetSkill(1) or {}).Name"));
    }

    /// <summary>
    /// The common root element lets a row pass several records, and makes an unclosed skill collide
    /// with the closing table tag.
    /// </summary>
    private void Write(string table, string records) => _resources.Write($"Configs/{table}.xml", $"<table>{records}</table>");
}
