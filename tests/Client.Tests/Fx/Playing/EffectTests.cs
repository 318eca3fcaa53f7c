/*
 * Runs effects the way scripts do: GameUtil.RequestFx hands out an object with an FxOne, and
 * FxCacheMan decides on reuse, priority, the budget of detail and how long templates stay loaded.
 * Templates come from bundles written by the constructor. Most tests call Load first so that the
 * template is there at once, then count frames to check times. The frame counts fit frames of 0.02
 * s, 50 to the second.
 */
using Client.Fx.Playing;
using Client.Sdk;
using Client.Script;
using Client.Tests.Lua;
using Client.Tests.Res;
using Engine.Particles;

namespace Client.Tests.Fx.Playing;

/// <summary>Effects as scripts ask for them, with their templates in bundles.</summary>
public sealed class EffectTests : IDisposable
{
    /// <summary>
    /// Lasts 2 s by itself. The "#" names refer to the ids of the children: "fine" belongs to the
    /// high level of detail and "core" to the low one.
    /// </summary>
    private const string Spark = """
        {
          "components": [{ "type": "FxDuration", "duration": 2 }, { "type": "FxLOD", "_costLevel": "High", "high_gameobject": ["#fine"], "low_gameobject": ["#core"] }],
          "children": [
            { "name": "core", "id": "core", "components": [{ "type": "ParticleSystem", "MaxParticles": 10 }] },
            { "name": "fine", "id": "fine", "components": [{ "type": "ParticleSystem", "MaxParticles": 3 }] }]
        }
        """;

    private readonly ResourceWorld _world = new();
    private readonly ScriptHost _scripts = new();

    public EffectTests()
    {
        GameUtil.Register(_scripts.L);
        _world.Write("fx/spark", "spark.template.json", Spark);
        // Has no duration and no levels of detail, so Play(-1) goes on until somebody stops it.
        _world.Write("fx/glow", "glow.template.json", """{ "components": [{ "type": "ParticleSystem" }] }""");
        // The function ask returns nil when the request is refused, which tests check for; without
        // a priority it asks with 3.
        Run("""
            heard = ""
            function ask(path, priority)
                local effect = GameUtil.RequestFx(path, priority or 3)
                return effect and effect:GetComponent("FxOne")
            end
            function hears(name) return function() heard = heard .. name .. " " end end
            """);
    }

    private static FxCacheMan Effects => FxCacheMan.Instance;

    public void Dispose()
    {
        // Effects that a test has left playing must go before the budget is checked, and while the
        // world still exists.
        Array.ForEach([.. GameObject.FindAll<FxOne>()], static effect => effect.GameObject.DestroyNow());
        Assert.Equal(0, FxCacheMan.GetCurLodCostLevelCount(1, 2)); // whatever has ended has left the budget
        _world.Dispose();
        _scripts.Dispose();
    }

    [Fact]
    public void EffectPlaysAsLongAsItsTemplateSaysAndIsUsedAgain()
    {
        Load("fx/spark");
        // With -1 the 2 s of the template count: after 98 frames (1.96 s) it still plays, after
        // 102 (2.04 s) it has ended.
        Run("first = ask('fx/spark') first.id = 7 first:SetEndLuaCallback(hears('end')) first:Play(-1)");
        _world.RunFrames(98);
        Assert.Equal("true ", Run("return tostring(first:IsPlaying()) .. ' ' .. heard"));
        _world.RunFrames(4);
        // The id is back at 0, so the next owner doesn't find the number of the last one.
        Assert.Equal("false 0 end ", Run("return tostring(first:IsPlaying()) .. ' ' .. first.id .. ' ' .. heard"));
        Assert.Null(Core());

        Run("first:Play(5) first:SetEndLuaCallback(hears('late'))"); // it no longer belongs to this script
        // The same object is handed out again and isn't playing, so the Play(5) of its former
        // owner had no effect. "late" is never heard below either.
        Assert.Equal("true false", Run("second = ask('fx/spark') return tostring(second == first) .. ' ' .. tostring(second:IsPlaying())"));
        Run("second:Play(0.5)");
        Assert.NotNull(Core());
        _world.RunFrames(27);
        Assert.Equal("end ", Run("return heard"));
        Assert.Null(Core());
    }

    [Fact]
    public void EffectsBringNothingAlongThatTheirLastOwnerHungOnThem()
    {
        Load("fx/glow");
        // The light and the lamp are hung on from outside. Reuse must remove both but keep the
        // particles that belong to the template.
        Run("""
            first = ask('fx/glow') first:Play(-1)
            first.GameObject:AddComponent('Light')
            GameObject.GameObject('lamp').Transform:SetParent(first.Transform)
            first:Stop()
            second = ask('fx/glow') second:Play(-1)
            """);
        // Gives objects marked for destruction a frame in which to go.
        _world.RunFrames(1);
        Assert.Equal("true nil nil", Run("return tostring(second == first) .. ' ' .. tostring(second:GetComponent('Light')) .. ' ' .. tostring(GameObject.Find('lamp'))"));
        Assert.NotNull(GameObject.FindAny<ParticleSystem>());

        Run("light, lamp = second.GameObject:AddComponent('Light'), GameObject.GameObject('lamp') lamp.Transform:SetParent(second.Transform) second:Stop()");
        _world.RunFrames(1);
        Assert.Equal("true true", Run("return tostring(light.isnil) .. ' ' .. tostring(lamp.isnil)")); // also when nobody asks for the effect again
    }

    [Fact]
    public void ChangedLifeTimeCountsFromTheStart()
    {
        Load("fx/glow");
        Run("glow = ask('fx/glow') glow:Play(1)");
        _world.RunFrames(25);
        Run("glow:ChangeLifeTime(2)");
        // 95 frames are 1.9 s since Play, and 8 more make 2.06 s. Counted from the change at 0.5
        // s, the effect would last until 2.5 s and fail the second check.
        _world.RunFrames(70);
        Assert.Equal("true", Run("return glow:IsPlaying()"));
        _world.RunFrames(8);
        Assert.Equal("false", Run("return glow:IsPlaying()"));
    }

    [Fact]
    public void LessImportantEffectsGiveWay()
    {
        Load("fx/glow");
        // A higher number means less important: the fifth has 4, all others 2. With 21 playing
        // there is no room left, so each further request needs a victim.
        Run("""
            effects = {}
            for i = 1, 21 do effects[i] = ask('fx/glow', i == 5 and 4 or 2) effects[i]:Play(-1) end
            """);
        Assert.Equal("nil", Run("return ask('fx/glow', 5)")); // all others are more important
        // The fifth may itself be the object that is handed out again, so it also counts as gone
        // when it is the new one.
        Assert.Equal("false true", Run("new = ask('fx/glow', 3) return tostring(effects[5]:IsPlaying() and effects[5] ~= new) .. ' ' .. tostring(effects[1]:IsPlaying())"));
        Assert.Equal("true", Run("return ask('fx/glow', 2) == effects[1]")); // the oldest of those that aren't more important
        Run("for _, effect in ipairs(effects) do effect.Stable = true end new = ask('fx/glow', 9)");
        Assert.Equal("false", Run("return new == nil")); // stable ones don't count
    }

    [Fact]
    public void StableEffectStaysWithItsOwnerUntilItIsGivenBack()
    {
        Load("fx/glow");
        // Each play has its own callback: by the time of Stop both have been heard, in the order
        // of the plays.
        Run("glow = ask('fx/glow') glow.Stable = true glow:SetEndLuaCallback(hears('one')) glow:Play(-1) glow:Play(-1) glow:SetEndLuaCallback(hears('two'))");
        Run("glow:Stop()");
        Assert.Equal("one two ", Run("return heard"));
        // Emptying the cache must neither take the object from its owner nor keep it from showing
        // its template again.
        Run("FxCacheMan.Instance:ReleaseAllFxCache()");
        Assert.Equal("true", Run("glow:Play(-1) return glow:IsPlaying()"));
        Assert.NotNull(GameObject.FindAny<ParticleSystem>());

        Run("FxCacheMan.Instance.maxCacheCount = 1 other = ask('fx/spark')"); // takes the place of the other template
        Assert.Equal("false", Run("return glow:IsPlaying()"));
        // The template was pushed out and has to be loaded anew, so the particles appear only
        // after some frames.
        Run("FxCacheMan.Instance.maxCacheCount = 9 glow:Play(1000)");
        _world.RunUntil(() => GameObject.FindAny<ParticleSystem>() is not null);

        // Giving back twice must do no more than giving back once.
        Run("FxCacheMan.Instance:GiveBack(glow) FxCacheMan.Instance:GiveBack(glow) other:Stop()");
        Assert.Null(GameObject.FindAny<ParticleSystem>());
        // Two effects are unused now, and either may be handed out first, so a second request is
        // allowed before glow has to turn up. It comes back without its Stable mark.
        Assert.Equal("true false", Run("next = ask('fx/glow') if next ~= glow then next = ask('fx/glow') end return tostring(next == glow) .. ' ' .. tostring(next.Stable)"));
    }

    [Theory]
    [InlineData("effect:Stop()")]
    [InlineData("object:DestroyNow()")]
    [InlineData("effect:SetEndLuaCallback(nil)")]
    [InlineData("effect:SetEndLuaCallback(print)")]
    [InlineData("effect.Stable = true FxCacheMan.Instance:GiveBack(effect)")]
    public void FunctionsAreLetGo(string end)
    {
        Load("fx/spark");
        // The values of kept are weak, so kept[1] turns nil once nothing else holds the function.
        // It returns a local variable, which makes it a closure of its own that can be collected.
        // The object stays in a global, so it is the effect that has to let go.
        Run($$"""
            object = GameUtil.RequestFx('fx/spark')
            local effect = object:GetComponent('FxOne')
            kept = setmetatable({}, { __mode = 'v' })
            do
                local text = {}
                kept[1] = function() return text end
                effect:SetEndLuaCallback(kept[1])
            end
            effect:Play(-1)
            {{end}}
            """);
        Assert.Equal("nil", Run("collectgarbage() collectgarbage() return kept[1]"));
    }

    [Fact]
    public void EffectWithoutTemplateEndsAndIsRefusedFromThenOn()
    {
        // Both are requested before anyone knows that there is no such template, so both get an
        // effect. Only later requests are refused with nil.
        Run("waiting = ask('fx/lost') waiting:SetEndLuaCallback(hears('waiting')) waiting:Play(-1) asked = ask('fx/lost')");
        _world.RunUntil(() => Run("return heard") == "waiting ");
        // The callback is set after Play and still heard, so the end isn't told within Play itself
        // but in a later frame.
        Run("asked:Play(-1) asked:SetEndLuaCallback(hears('asked'))");
        _world.RunFrames(2);
        Assert.Equal("waiting asked ", Run("return heard"));
        Assert.Equal("nil", Run("return ask('fx/lost')"));
    }

    [Fact]
    public void WhoeverHearsOfALostEffectMayEndOthersAndStartNewOnes()
    {
        Load("fx/glow");
        // Both effects wait for the same template, so the first callback changes things while the
        // loss is still being told. The new effects may reuse the objects of the old ones and must
        // not be ended along with them.
        Run("""
            first, second, new = ask('fx/lost'), ask('fx/lost'), {}
            first:Play(-1) second:Play(-1)
            first:SetEndLuaCallback(function()
                second:Stop()
                for i = 1, 2 do new[i] = ask('fx/glow') new[i]:Play(-1) end
            end)
            """);
        _world.RunUntil(() => Run("return #new") == "2");
        // Leaves time for a late notice of the loss to hit the new effects by mistake.
        _world.RunFrames(2);
        Assert.Equal("true true", Run("return tostring(new[1]:IsPlaying()) .. ' ' .. tostring(new[2]:IsPlaying())"));
    }

    [Fact]
    public void WeakDevicesShowFewerParticlesAndNoFewerEachTime()
    {
        Load("fx/spark");
        Performance.FXRank = 0.5f;
        for (int i = 0; i < 3; i++)
        {
            Run("effect = ask('fx/spark') effect:Play(-1)");
            // Half of 10 is 5, and half of 3 is cut down to 1. The copy is used again in each
            // round, so halving its present value would give 2 in the second.
            Assert.Equal([5, 1], GameObject.FindAll<ParticleSystem>().Select(system => system.MaxParticles));
            Run("effect:Stop()");
        }
        Performance.FXRank = 1f;
        Run("ask('fx/spark'):Play(-1)");
        // The full numbers return, so the values of the template survive the reduction.
        Assert.Equal([10, 3], GameObject.FindAll<ParticleSystem>().Select(system => system.MaxParticles));
    }

    [Fact]
    public void BudgetOfDetailCountsWhatPlays()
    {
        Load("fx/spark");
        const string Count = "return FxCacheMan.GetCurLodCostLevelCount(1, 2)";
        Run("a, b, c = ask('fx/spark'), ask('fx/spark'), ask('fx/spark') a:Play(-1) b:Play(-1)");
        // Two play but only one has a place in the budget.
        Assert.Equal("1", Run(Count));
        Assert.Equal(4, GameObject.FindAll<ParticleSystem>().Length); // the one beyond the budget shows all the same
        // Play2 with true is counted although the budget is already full.
        Run("c:Play2(-1, true)");
        Assert.Equal("2", Run(Count));
        // Of the two counted, a and c, only a leaves. Stopping b takes nothing off, as it never
        // had a place.
        Run("b:Stop() a:Stop()");
        Assert.Equal("1", Run(Count));
        Run("b = ask('fx/spark') b:SetEffectLevel(1) b:Play(-1)");
        // The first two are c with all its detail, the last is b, which level 1 limits to its
        // core.
        Assert.Equal(["core", "fine", "core"], GameObject.FindAll<ParticleSystem>().Select(system => system.Name));
        // Level 2 gives index 0, level 1 gives -1, and levels far below give -1 as well.
        Assert.Equal("0 -1 -1", Run("""
            local rows = {}
            for i, level in ipairs { 2, 1, -5 } do FxCacheMan.lodLevel = level rows[i] = FxCacheMan.LodIndex end
            return table.concat(rows, ' ')
            """));
    }

    /// <summary>
    /// Each case lies just past an edge of the table, whose place (1, 2) the other tests read. The
    /// second result of pcall is the message of the error.
    /// </summary>
    [Theory, InlineData(2, 0), InlineData(-1, 0), InlineData(0, 3), InlineData(1, -1)]
    public void PlaceOutsideTheBudgetIsAnErrorOfTheScript(int row, int column)
        => Assert.Contains("the budget of detail has", Run($"return select(2, pcall(FxCacheMan.SetMaxLodCostLevelCount, {row}, {column}, 5))"));

    [Fact]
    public void UnusedThingsGoAfterAWhile()
    {
        Load("fx/glow");
        Load("fx/spark");
        // The effect in used is never played, yet asking for it is enough to keep its template.
        // The four others are given up at once.
        Run("""
            FxCacheMan.Instance.cacheReleaseTime, FxCacheMan.Instance.maxUnusedFxCount = 1, 2
            used = ask('fx/glow')
            for _, effect in ipairs { ask('fx/spark'), ask('fx/spark'), ask('fx/spark'), ask('fx/spark') } do effect:Stop() end
            """);
        // 2.6 s are well past the release time of 1 s. Two of the unused effects remain as
        // allowed, and the template of fx/spark is gone.
        _world.RunFrames(130);
        Assert.Equal(2, Effects.Transform.Find("unused FxOne")!.ChildCount);
        Assert.Equal("fx/glow", Assert.Single(Effects.Transform.Find("assets")!.Children.ToArray()).Name);
    }

    [Fact]
    public void TweensOfAnEffectTakeTheTimeThatItHas()
    {
        _world.Write("fx/grow", "grow.template.json", """
            { "components": [{ "type": "FXTweenObjectScale", "to": [4, 4, 4], "Duration": 9 }, { "type": "VXPlayTween" }] }
            """);
        Load("fx/grow");
        Run("first = ask('fx/grow') first:Play(1)");
        _world.RunFrames(26);
        // After 0.52 s of 1 s the scale is 0.52 * 4 = 2.08, growing from 0. With the template's
        // own 9 s it would be only about 0.23.
        Assert.InRange(Size(), 1.9f, 2.1f);
        Run("first:Stop() ask('fx/glow') second = ask('fx/grow') second:Play(2)"); // the copy now belongs to another effect
        _world.RunFrames(26);
        // The same 0.52 s are now a part of 2 s, which gives 0.26 * 4 = 1.04; the copy must have
        // started over and taken the new time.
        Assert.InRange(Size(), 0.9f, 1.1f);

        static float Size() => GameObject.FindAny<VXPlayTween>()!.Transform.LocalScale.X;
    }

    private static GameObject? Core() => GameObject.Find("core");

    private string? Run(string script) => _scripts.Run(script);

    private void Load(string path)
    {
        // The long play keeps the effect alive while its template loads; once stopped, the
        // template stays in the cache for the test. The wait accepts any effect that has its mFx,
        // so no other may be showing when this is called.
        Run($"loading = ask('{path}') loading:Play(1000)");
        _world.RunUntil(() => GameObject.FindAll<FxOne>().Any(effect => effect.mFx is not null));
        Run("loading:Stop()");
    }
}
