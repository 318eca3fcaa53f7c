/*
 * Gives drama tests a world, a Lua host and a drama object that stays inactive while events are
 * hung on it. Begin then adds CGLuaDrama, switches the object on and runs the first frame, and Run
 * passes further frames. The Lua functions that the drama calls append to heard, which the Heard
 * property returns and empties, so each look shows only what is new.
 */
using Client.Drama;
using Client.Drama.Events;
using Client.Tests.Lua;

namespace Client.Tests.Drama;

/// <summary>A world with an empty drama, and scripts that note what they are told of it in "heard".</summary>
internal sealed class Stage : IDisposable
{
    private readonly World _world = new();

    public Stage()
    {
        Drama = new GameObject("play").Transform;
        Drama.GameObject.SetActive(false); // until everything stands on it
        // The keys of tables are weak, so an entry lasts only as long as something else holds its
        // params; KeepsTables relies on this after collecting garbage. An event goes by its id,
        // else its data, else its type. Tests hook in by putting functions into on, under that
        // name or under "release " and the name.
        Scripts.Run("""
            heard, tables, on = "", setmetatable({}, { __mode = "k" }), {}
            function note(text) heard = heard .. text .. " " end
            function Drama_Init(drama, identity) play = drama note("init:" .. identity) end
            function Drama_Finish(identity) note("finish:" .. identity) if on.finish then on.finish() end end
            function DramaEvent_Start(params, type, identity, event)
                tables[params] = type
                params.name = params.id or params.data or type
                note("start:" .. params.name)
                if on[params.name] then on[params.name](event, params) end
            end
            function DramaEvent_Update(params) note("update:" .. params.name) end
            function DramaEvent_Release(params)
                note("release:" .. params.name)
                if on["release " .. params.name] then on["release " .. params.name]() end
            end
            """);
    }

    public ScriptHost Scripts { get; } = new();

    public Transform Drama { get; }

    /// <summary>What was heard since the last look.</summary>
    public string Heard => Scripts.Run("local text = heard heard = '' return text")!.Trim();

    /// <summary>Whether the scripts' tables are still kept for events.</summary>
    public bool KeepsTables => Scripts.Run("collectgarbage() collectgarbage() return next(tables)") != "nil";

    /// <summary>Puts an event on an object of its own, named after itself.</summary>
    public static T Add<T>(Transform above, string name, float delay = 0f) where T : WEvent
    {
        GameObject place = new(name);
        place.Transform.SetParent(above);
        T added = place.AddComponent<T>();
        added.mDelayTime = delay;
        // This gives the step a name that scripts can hear, such as "start:next" for
        // AddStep(above, "next").
        if (added is CGLuaEventCustomer customer)
            customer.data = name;
        return added;
    }

    public CGLuaEventCustomer AddStep(Transform above, string name, float delay = 0f) => Add<CGLuaEventCustomer>(above, name, delay);

    public void Begin(float seconds = 0f)
    {
        // Comes last, so that the drama finds all its events when it wakes. With the default of 0
        // seconds one frame runs but no time passes.
        Drama.GameObject.AddComponent<CGLuaDrama>();
        Drama.GameObject.SetActive(true);
        Run(seconds);
    }

    public void Run(float seconds, int frames = 1)
    {
        // The seconds are for each frame, not for all: Run(0.1f, frames: 30) passes 3 s.
        for (int i = 0; i < frames; i++)
            _world.RunFrame(seconds);
    }

    public void Dispose()
    {
        // The world goes first, so Lua is still there for objects that call it while they are
        // destroyed.
        _world.Dispose();
        Scripts.Dispose();
    }
}
