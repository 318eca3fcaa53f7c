/*
 * Builds skill events from lines of JSON, triggers them and checks where their objects stand and
 * when they go. The constructor writes the effect templates and sets up an owner at the origin and
 * three targets around it, with bones at known heights. Make joins an event to these units, Find
 * lists the active objects of a name, and RunFrames lets time pass. Several tests trigger twice to
 * show that a new start replaces the objects of the last one.
 */
using Client.Fx.Playing;
using Client.Fx.Surfaces;
using Client.Skills.Acts;
using Client.Skills.Acts.Events;
using Client.Skills.Units;
using Client.Tests.Res;
using Engine.Rendering.Renderers;
using Engine.Rendering.Views;

namespace Client.Tests.Skills.Acts.Events;

/// <summary>Events are made from their lines in an act's file and triggered by hand.</summary>
public sealed class EffectEventTests : IDisposable
{
    /// <summary>
    /// A fragment without outer braces, so that a test can add its own fields. Its LifeTime of 1 is
    /// used up by 51 frames.
    /// </summary>
    private const string Bolt = "\"Effect\":{\"EffectName\":\"bolt\",\"BindPoint\":\"hand\",\"LifeTime\":1}";

    private readonly ResourceWorld _world = new();
    private readonly SkillPreviewActorBuilder _owner;
    private readonly SkillPreviewActorBuilder[] _targets;

    public EffectEventTests()
    {
        // Templates name components by text, so the assembly of FXTweenProjectorMan is added
        // before one is loaded.
        ComponentTypes.Add(typeof(FXTweenProjectorMan).Assembly);
        foreach (string name in (string[])["bolt", "bolt_l", "fx_hud_hit"])
            WriteTemplate(name, "");
        WriteTemplate("project_waring_rada_red_box", """, "components": [{ "type": "FXTweenProjectorMan" }], "children": [{ "components": [{ "type": "Projector" }] }]""");
        _owner = MakeUnit("owner", default);
        _targets = [MakeUnit("t1", new(4f, 0f, 0f)), MakeUnit("t2", new(0f, 0f, 8f)), MakeUnit("t3", new(-4f, 0f, 0f))];
    }

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData("\"Attach\":true", 9f, 0)] // moves along with the hand
    [InlineData("\"Attach\":false", 0f, 0)]
    [InlineData("\"KeepAlive\":false", 0f, 1)] // outlives the act
    [InlineData("\"OnSelf\":false", 0f, 0)]
    public void EffectsStandAtTheirPointAndGoWithTheActOrTheirTime(string choice, float ownerMoves, int leftAfterStop)
    {
        SkillPerformEvent effect = Make(PerformEventKind.SkillActionActorEffect, $"{{{Bolt},{choice}}}");
        effect.Trigger();
        effect.Trigger(); // the first ones go
        // The owner moves after the trigger: an attached bolt ends at (9, 1, 0), a loose one stays
        // at (0, 1, 0), where 1 is the hand's height.
        _owner.SetWorldPosition(new(9f, 0f, 0f));
        Vector3[] expected = choice.StartsWith("\"OnSelf") ? [.. _targets.Select(target => target.FindBone("hand")!.Position)] : [new(ownerMoves, 1f, 0f)];
        Assert.Equal(expected, Find("bolt").Select(bolt => bolt.Transform.Position));
        effect.Stop();
        Assert.Equal(leftAfterStop, Find("bolt").Length);
        _world.RunFrames(51);
        Assert.Empty(Find("bolt"));
    }

    [Fact]
    public void EffectsBeforeTheCameraGoWithItAndEndWithTheAct()
    {
        // The camera must exist under this tag before the trigger. It then rises by 5, and the
        // bolt, 2 in front of it, rises along.
        GameObject eye = new("eye", typeof(Camera)) { Tag = "MainCamera" };
        SkillPerformEvent effect = Make(PerformEventKind.PerformActorEffect, """{"Effect":{"EffectName":"bolt","Position":{"z":2}},"KeepAlive":false}""");
        effect.Trigger();
        eye.Transform.Position = new(0f, 5f, 0f);
        Assert.Equal(new(0f, 5f, 2f), Assert.Single(Find("bolt")).Transform.Position);
        effect.Stop();
        Assert.Empty(Find("bolt"));
    }

    [Fact]
    public void EffectsHoldStillWhileTheActIsPausedAndLiveOnWhenItEndsThen()
    {
        SkillPerformEvent effect = Make(PerformEventKind.SkillActorEffectEvent, $"{{{Bolt},\"KeepAlive\":false}}");
        effect.Trigger();
        effect.SetPaused(true);
        // 60 frames exceed the LifeTime, so the bolt survives only because its clock stands still;
        // Stop lets that clock run on.
        _world.RunFrames(60);
        Assert.Single(Find("bolt"));
        effect.Stop();
        _world.RunFrames(51);
        Assert.Empty(Find("bolt"));
    }

    [Fact]
    public void ProjectilesFlyToTheTargetsOrAheadAndOutliveTheAct()
    {
        // Without a hand t3 can't be aimed at, so its missile heads for PointA instead.
        _targets[2].FindBone("hand")!.GameObject.DestroyNow();
        SkillPerformEvent element = Make(PerformEventKind.SkillSpawnElement, $"{{{Bolt},\"PointA\":{{\"x\":0,\"y\":1,\"z\":8}},\"TargetBindPoint\":\"hand\"}}");
        // Level 1 makes the event use bolt_l in place of bolt.
        element.SetEffectLevel(1);
        element.Trigger();
        element.Stop();
        _world.RunFrames(25);
        GameObject[] missiles = Find("bolt_l");
        // The missiles share one speed: after 25 frames each has flown 4, so the one for t1 has
        // arrived while the others are halfway along 8.
        Assert.Equal([new(4f, 1f, 0f), new(0f, 1f, 4f), new(0f, 1f, 4f)], missiles.Select(missile => Round(missile.Transform.Position)));
        element.Release();
        Assert.Empty(Find("bolt_l"));
    }

    [Theory]
    [InlineData(LineMode.Single, "owner t1")]
    [InlineData(LineMode.Fan, "owner t1, t1 t2, t1 t3")]
    [InlineData(LineMode.Chain, "owner t1, t1 t2, t2 t3")]
    public void LinesJoinTheUnitsInTheirOrder(LineMode mode, string expected)
    {
        SkillPerformEvent line = Make(PerformEventKind.SkillActionLineEffect, $"{{{Bolt},\"TargetBindPoint\":\"hand\",\"LineMode\":{(int)mode}}}");
        line.Trigger();
        line.Trigger();
        _world.RunFrames(1);
        // A line starts at its object's position and reaches as far forward as its Z scale, so
        // both ends can be turned back into unit names.
        Assert.Equal(expected, string.Join(", ", Find("bolt").Select(bolt =>
            $"{UnitAt(bolt.Transform.Position)} {UnitAt(bolt.Transform.Position + bolt.Transform.Forward * bolt.Transform.LocalScale.Z)}")));
        _world.RunFrames(50);
        Assert.Empty(Find("bolt"));
    }

    [Fact]
    public void WarningsLieInFrontOfThePerformerAndKeepTheirPlaceInTheFile()
    {
        // Facing right, the owner turns offset z 3 into world x 3 and offset x 1 into world z -1.
        _owner.GetModelObject().Transform.Forward = Axis.Right;
        SkillPerformEvent warning = Make(
            PerformEventKind.WarningAreaPerform, """{"Offset":{"x":1,"y":5,"z":3},"PointC":{"y":30},"Scale":{"x":2,"y":6},"AreaShape":1,"HoldTime":0.5}""");
        warning.Trigger();
        warning.Trigger();
        GameObject area = Assert.Single(Find("project_waring_rada_red_box"));
        Assert.Equal(new(3f, 20f, -1f), Round(area.Transform.Position));
        Projector projector = area.GetComponentInChildren<Projector>()!;
        Assert.Equal(3.6f, projector.OrthographicSize, 0.001f);
        Assert.Equal(1f / 3f, projector.AspectRatio, 0.001f);
        WarningAreaPerformData saved = Assert.IsType<WarningAreaPerformData>(warning.GetData());
        // The data stays in the performer's space after two triggers; only the offset's height is
        // cleared, from 5 to 0.
        Assert.Equal((new(1f, 0f, 3f), new(0f, 30f, 0f)), (Round(saved.Offset), Round(saved.PointC)));
        _world.RunFrames(26);
        Assert.Empty(Find("project_waring_rada_red_box"));
    }

    [Fact]
    public void HitsShowOnEveryTarget()
    {
        // An empty line is enough, as the effect name and the bone come from defaults.
        SkillPerformEvent hit = Make(PerformEventKind.PerformModelEffect, "{}");
        hit.Trigger();
        hit.Trigger();
        Assert.Equal(_targets.Select(target => target.FindBone("pa_hud")!.Position), Find("fx_hud_hit").Select(star => star.Transform.Position));
        Assert.All(_targets, target => Assert.NotNull(target.GetModelObject().GetComponent<TweenShaderEffect>()));
        hit.Stop();
        Assert.Empty(Find("fx_hud_hit"));
    }

    [Fact]
    public void SpawnedObjectsFlyToEachTarget()
    {
        SkillPerformEvent spawn = Make(PerformEventKind.SkillActionSpawn, """{"ObjectName":"bolt","FromBindPoint":"hand","ToBindPoint":"hand","HoldTime":0,"Offset":{"y":1}}""");
        spawn.Trigger();
        // HoldTime 0 is read back as 1, so 25 frames are half the flight for near and far targets
        // alike.
        Assert.Equal(1f, Assert.IsType<SkillActionSpawnData>(spawn.GetData()).HoldTime);
        _world.RunFrames(25);
        // The offset of 1 counts at one end only, so halfway the height is 1.5.
        Assert.Equal([new(2f, 1.5f, 0f), new(0f, 1.5f, 4f), new(-2f, 1.5f, 0f)], Find("bolt").Select(bolt => Round(bolt.Transform.Position)));
    }

    [Fact]
    public void FollowersTrailBehindAndStartFromTheirPlaceAgain()
    {
        SkillPerformEvent follow = Make(PerformEventKind.SkillActionFollow, """{"ObjectName":"bolt","Offset":{"x":1}}""");
        follow.Trigger();
        _owner.SetWorldPosition(new(0f, 0f, 2f));
        _world.RunFrames(5);
        // Neither 0 nor 2: the follower has set out but not caught up.
        Assert.InRange(Assert.Single(Find("bolt")).Transform.Position.Z, 0.1f, 1.9f);
        follow.Stop();
        Assert.Empty(Find("bolt"));
        Assert.Equal(Axis.Right, Assert.IsType<SkillActionFollowData>(follow.GetData()).Offset);
        _world.RunFrames(5);
        Assert.Equal(new(0f, 1f, 2f), _owner.FindBone("pa_follow")!.Position); // where the model has it
    }

    private static Vector3 Round(Vector3 position) => new(MathF.Round(position.X, 1), MathF.Round(position.Y, 1), MathF.Round(position.Z, 1));

    /// <summary>
    /// Inactive objects are left out, so one that is only switched off counts as gone.
    /// </summary>
    private static GameObject[] Find(string name)
        => [.. GameObject.FindAll<Transform>().Where(found => found.Name == name && found.GameObject.ActiveInHierarchy).Select(found => found.GameObject)];

    private static SkillPreviewActorBuilder MakeUnit(string name, Vector3 position)
    {
        GameObject model = new(name);
        foreach ((string point, float height) in (ReadOnlySpan<(string, float)>)[("hand", 1f), ("pa_hud", 2f), ("pa_follow", 1f)])
        {
            Transform part = new GameObject(point).Transform;
            part.SetParent(model.Transform);
            part.LocalPosition = Axis.Up * height;
        }
        // The bones hang at local heights, so they move along when the model is placed.
        model.Transform.Position = position;
        return new(model);
    }

    /// <summary>
    /// Turns a point back into a name by taking the unit whose hand is nearest, however far off it
    /// is.
    /// </summary>
    private string UnitAt(Vector3 position)
        => _targets.Append(_owner).MinBy(unit => Vector3.Distance(unit.FindBone("hand")!.Position, position))!.GetModelObject().Name;

    /// <summary>
    /// The text in parts is pasted right after the name, so it must be empty or begin with a comma.
    /// </summary>
    private void WriteTemplate(string name, string parts)
        => _world.Write($"arts/fx/{name}.template.qvrext", $"{name}.template.json", $$"""{ "name": "{{name}}"{{parts}} }""");

    private SkillPerformEvent Make(PerformEventKind kind, string line)
    {
        SkillPerformEvent made = SkillActFactory.CreateEvent(SkillActFactory.CreateData(kind, line)!, _owner)!;
        // Keys 0 to 2 follow the order of _targets, which the fan and chain cases rely on.
        made.SetTargetMap(_targets.Select((target, index) => (target, index)).ToDictionary(pair => pair.index, pair => pair.target));
        return made;
    }
}
