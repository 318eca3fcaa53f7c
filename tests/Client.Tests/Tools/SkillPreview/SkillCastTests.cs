using Client.Skills.Acts;
using Engine;
using Tools.SkillPreview;
using Tools.SkillPreview.Stage;
using Tools.SkillPreview.Units;

namespace Client.Tests.Tools.SkillPreview;

public sealed class SkillCastTests : IDisposable
{
    private const string Skills = """
        id                    1         2         3
        next_skill            3         -         -
        next_skill_time       900       -         -
        target_type           1         3         1
        range_type            Circle    -         Circle
        range_para1           4         -         4
        lock_max_count        1         1         1
        cast_swing_time       100       -         -
        cast_stiff_time       400       200       200
        cast_back_swing_time  700       300       300
        magic_performance_id  strike    damaged   -
        move_type1            9         -         -
        adjust_distance1      -1        -         -
        move_distance1        5         -         -
        move_time1            200       -         -
        logic_type_1          1         1         -
        logic_time_1          300       -         -
        logic_id_1            1         2         -
        """;

    private const string Conditions = """
        id                    1         2
        hit_effect_1          1         -
        hit_buff2             -         7
        am_beaten             reel      -
        beaten_time           500       -
        beat_dis              2         -
        beat_back_move_time   250       -
        """;

    private const string Buffs = """
        id                    7
        exist_time            400
        buff_effect           glow
        """;

    private readonly SkillStageWorld _stage = new(("Skill", Skills), ("SkillCondition", Conditions), ("Buff", Buffs));

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void EachSceneHoldsItsMonsters()
    {
        for (int scene = 0; scene < 2; scene++)
        {
            GameObject root = new("Monsters");
            Assert.Equal(root.Transform, _stage.AddMonster(default).GetModelTransform().Parent!.Parent);
            root.DestroyNow();
            Assert.Empty(SkillPlaySceneHelper.Instance.GetUnits());
        }
    }

    [Fact]
    public void PressLeadsToActHitKnockBackAndIdleAgain()
    {
        _stage.WriteAct("strike", "0.6");
        _stage.WriteAct("reel", "0.4");
        SkillPreviewPlayer player = _stage.Player, far = _stage.AddMonster(new(0f, SkillStageWorld.Ground, -9f)), near = _stage.AddMonster(new(3f, SkillStageWorld.Ground, 0f));

        player.UseSkillSlot(0);
        Assert.Equal((SkillUnitStateKind.Skill, SkillUnitStateKind.Idle), (player.GetStateKind(), near.GetStateKind()));
        Assert.NotNull(player.GetModelObject().GetComponent<SkillActEntity>());
        Assert.Equal(1f, player.GetForward().X, 1e-5f);

        _stage.Run(0.26f);
        Assert.Equal(2f, player.GetWorldPosition().X, 0.05f); // stops a metre before the target
        Assert.Equal(SkillStageWorld.Ground, player.GetWorldPosition().Y, 0.01f);
        Assert.Equal(SkillUnitStateKind.Idle, near.GetStateKind());

        _stage.Run(0.08f);
        Assert.Equal((SkillUnitStateKind.Hit, SkillUnitStateKind.Idle), (near.GetStateKind(), far.GetStateKind()));
        Assert.NotNull(near.GetModelObject().GetComponent<SkillActEntity>());
        _stage.Run(0.3f);
        Assert.Equal(5f, near.GetWorldPosition().X, 0.05f);

        _stage.Run(0.3f);
        Assert.Equal((SkillUnitStateKind.Idle, SkillUnitStateKind.Idle), (player.GetStateKind(), near.GetStateKind()));
        Assert.All([player, near], unit => Assert.Null(unit.GetModelObject().GetComponent<SkillActEntity>()));
    }

    [Fact]
    public void WhoStandsBesideHisPlaceMovesNoFasterThanOthers()
    {
        SkillPreviewPlayer player = _stage.Player;
        player.SetLocalPosition(new(0f, 0f, -3f)); // after a jump back
        player.PostEvent(new SkillJoystickEventArgs(Axis.Right * 5f));
        _stage.Run(0f);
        for (int i = 0; i < 10; i++)
        {
            player.PostEvent(new SkillJoystickEventArgs(Axis.Right * 5f));
            _stage.Run(0f);
        }
        Assert.Equal(1.1f, player.GetWorldPosition().X, 0.15f);
        Assert.Equal(-3f, player.GetWorldPosition().Z, 0.01f);
    }

    [Theory]
    [InlineData(0.05f, 0, 1, 1)] // the swing doesn't hear the same button
    [InlineData(0.05f, 1, 2, 2)]
    [InlineData(0.2f, 0, 1, 3)] // kept in mind while the unit is stiff
    [InlineData(0.2f, 1, 1, 2)]
    [InlineData(0.6f, 0, 3, 3)] // in time for the next in the row
    [InlineData(1.2f, 0, 1, 1)]
    [InlineData(0.6f, 2, 1, 1)] // a button without a skill
    public void SecondPressGivesTheNextSkillNowOrLater(float time, int slot, int now, int later)
    {
        _stage.Player.UseSkillSlot(0);
        _stage.Run(time);
        _stage.Player.UseSkillSlot(slot);
        Assert.Equal(now, _stage.Player.CurrentSkill!.id);
        _stage.Run(0.45f);
        Assert.Equal(later, _stage.Player.CurrentSkill!.id);
    }

    [Theory]
    [InlineData(0.05f, SkillUnitStateKind.Move)]
    [InlineData(0.2f, SkillUnitStateKind.Skill)]
    [InlineData(0.5f, SkillUnitStateKind.Move)]
    public void CastCanBeLeftBeforeTheBlowAndAfterIt(float time, SkillUnitStateKind expected)
    {
        _stage.Player.UseSkillSlot(0);
        _stage.Run(time);
        _stage.Player.PostEvent(new SkillJoystickEventArgs(Axis.Forward));
        Assert.Equal(expected, _stage.Player.GetStateKind());
    }

    [Fact]
    public void DamagedActCostsOneLineOfTheLog()
    {
        List<string> heard = [];
        void Hear(string message, string stackTrace, LogKind kind) => heard.Add(message);
        _stage.WriteAct("damaged", "1\n2\n{ no record");
        _stage.WriteAct("glow", "1");
        SkillPreviewPlayer player = _stage.Player;
        Log.Received += Hear;
        player.UseSkillSlot(1);
        _stage.Run(0.1f); // its buff shows all the same
        Assert.Equal(["glow"], player.GetBuffEffects());
        Assert.NotNull(player.GetModelObject().GetComponent<SkillActEntity>());
        _stage.Run(0.5f);
        Log.Received -= Hear;
        Assert.Empty(player.GetBuffEffects());
        Assert.Null(player.GetModelObject().GetComponent<SkillActEntity>());
        Assert.Equal(SkillUnitStateKind.Idle, player.GetStateKind());
        Assert.Contains("damaged", Assert.Single(heard));
    }

    [Fact]
    public void BuffsWithOneEffectShowItOnce()
    {
        _stage.WriteAct("glow", "0.1");
        SkillBuffData glow = new() { buff_effect = "glow", buff_run = "@limp" }, other = new() { buff_effect = "glow" };
        _stage.Player.ChangeBuff(1, glow, isRemoved: false);
        _stage.Player.ChangeBuff(2, other, isRemoved: false);
        _stage.Run(0.3f);
        Assert.Single(_stage.Player.GetModelObject().GetComponents<SkillActEntity>());
        _stage.Player.ChangeBuff(1, glow, isRemoved: true);
        _stage.Run(0f);
        Assert.Single(_stage.Player.GetModelObject().GetComponents<SkillActEntity>());
        _stage.Player.ChangeBuff(2, other, isRemoved: true);
        _stage.Run(0f);
        Assert.Empty(_stage.Player.GetModelObject().GetComponents<SkillActEntity>());
    }
}
