using Client.Actors;
using Client.Script;
using Client.Tests.App;
using Client.Tests.Lua;
using Client.Timers;

namespace Client.Tests.Actors;

/// <summary>A world with scripts and one actor, "actor", whose script table is "script"; it notes what it hears in "heard".</summary>
internal sealed class ActorWorld : IDisposable
{
    private readonly World _world = new();

    public ActorWorld(bool isHost = false)
    {
        SleepingEntry.Add();
        GameUtil.Register(Scripts.L);
        Scripts.Run($$"""
            heard = ""
            function note(text) heard = heard .. tostring(text) .. " " end
            function v(x, y, z) return { x = x, y = y, z = z } end
            function hears(name) return function(reason) note(name .. tostring(reason)) end end
            script = { OnChangeRegion = function(self, id) note(id) end, OnClick = function(self) note(self == script) end }
            actor = GameObject.GameObject("actor")
            GameUtil.AddVXObjectComponent(script, actor, {{(isHost ? "true" : "false")}})
            """);
        Actor = GameObject.Find("actor")!.GetComponent<VXObjectComponent>()!;
    }

    public ScriptHost Scripts { get; } = new();

    public VXObjectComponent Actor { get; }

    public Transform Body => Actor.Transform;

    /// <summary>What was heard since the last look.</summary>
    public string Heard => Scripts.Run("local text = heard heard = '' return text")!.Trim();

    public void Run(float seconds, int frames = 1)
    {
        for (int i = 0; i < frames; i++)
        {
            GameTime.Set(GameTime.Now + seconds, seconds);
            _world.RunFrame(seconds);
        }
    }

    public void Dispose()
    {
        _world.Dispose();
        Scripts.Dispose();
    }
}
