using Engine.Collisions;
using Tools.SkillPreview;
using Tools.SkillPreview.Stage;
using Tools.SkillPreview.Units;

namespace Client.Tests.Tools.SkillPreview;

public sealed class SummonedTests : IDisposable
{
    private const string Summoned = """
        id                    1      2
        ring                  5      -
        offset_z              1      -
        random_r              -      0
        exist_time            2000   300
        speed                 2      -
        disappear_when_trigger true  false
        """;

    private const string Buffs = """
        id                    5      6
        exist_time            2000   1000
        radius                2      -
        enter_buff            6      -
        effect_target         2      -
        beaten_time           100    -
        buff_effect           -      chill
        """;

    private readonly SkillStageWorld _stage = new(("技能召唤物", Summoned), ("Buff", Buffs));

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void WhatFliesIntoSomebodyHitsHimAndEnds()
    {
        SkillPreviewPlayer monster = _stage.AddMonster(new(0f, SkillStageWorld.Ground, 4f));
        SkillPlaySceneHelper.Instance.AddSummoned(_stage.Player.GetModelTransform(), SkillExcelLoader.Instance.GetData<SkillSummonedData>(1)!);
        Transform place = GameObject.Find("Summoned")!.Transform;
        Assert.Equal(new(0f, SkillStageWorld.Ground, 1f), place.Position);
        _stage.Run(0.4f);
        Assert.Equal(1.8f, place.Position.Z, 0.1f);
        Assert.Empty(monster.GetBuffEffects());
        _stage.Run(0.2f);
        Assert.Equal(SkillUnitStateKind.Hit, monster.GetStateKind());
        Assert.Equal(["chill"], monster.GetBuffEffects());
        Assert.Null(GameObject.Find("Summoned"));
        _stage.Run(1.2f);
        Assert.Empty(monster.GetBuffEffects());
    }

    [Fact]
    public void WhatDoesNotMoveGoesWhenItsTimeIsOver()
    {
        SkillPlaySceneHelper.Instance.AddSummoned(_stage.Player.GetModelTransform(), SkillExcelLoader.Instance.GetData<SkillSummonedData>(2)!);
        _stage.Run(0.2f);
        Assert.Equal(_stage.Player.GetWorldPosition(), GameObject.Find("Summoned")!.Transform.Position);
        _stage.Run(0.2f);
        Assert.Null(GameObject.Find("Summoned"));
    }

    [Theory, InlineData(0f), InlineData(0.5f)]
    public void MoveEndsBeforeWhatStandsInTheWay(float duration)
    {
        new GameObject("Wall") { Transform = { Position = new(0f, SkillStageWorld.Ground, 3.5f) } }.AddComponent<BoxCollider>().Size = new(4f, 6f, 1f);
        _stage.Player.MoveBy(Axis.Forward, 8f, (int)(duration * 1000f));
        _stage.Run(0.7f);
        Assert.Equal(2.5f, _stage.Player.GetWorldPosition().Z, 0.1f); // half a metre before it
    }
}
