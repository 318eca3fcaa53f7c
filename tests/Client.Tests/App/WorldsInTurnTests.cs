using System.Net;
using System.Reflection;
using System.Runtime.CompilerServices;
using Client.App;
using Client.Cameras;
using Client.Core.Threads;
using Client.Fx.Playing;
using Client.Lua;
using Client.Net.Session;
using Client.Res.Bundles;
using Client.Res.Parking;
using Client.Script;
using Client.Sdk.Android;
using Client.Sounds;
using Client.Tests.Lua;
using Client.Tests.Res;
using Client.Timers;
using Client.UI;
using Client.UI.Texts;
using Client.UI.Texts.Emoji;
using GameServer;

namespace Client.Tests.App;

/// <summary>Two worlds with the client, one after the other: the second knows nothing of the first.</summary>
public sealed class WorldsInTurnTests
{
    [Fact]
    public void NothingThatWasUnderWayReachesTheNextWorld()
    {
        using ManualResetEventSlim hasEnded = new();
        List<string> late = [];
        (WeakReference[] kept, Thread answers) = UseEverything(hasEnded, late);

        using World world = new();
        hasEnded.Set();
        Assert.True(answers.Join(Eventually.Limit), "a thread still waits for the world that has ended");
        for (int i = 0; i < 10; i++)
            world.RunFrame(0.1f);
        Assert.Empty(late);
        Assert.Empty(GameObject.FindAll<Component>());
        Assert.Null(LuaStateHolder.state);
        Assert.Equal((false, 0, 0, 0), (ResourceCache.IsLoading(), ResourceCache.CountCachedAssets(_ => true), ResCache.Instance.GetCount(), TimerService.TotalCount));
        Assert.Equal((false, 0), (VXGameSession.Instance.IsConnected, VXGameSession.Instance.GetProtocols().Count));
        Eventually.True(() => NetWorkerThread.GetThreadCount() == 0, "the ended session still works");
        Eventually.True(() => AreGone(kept), () => string.Join(", ", kept.Select(reference => reference.Target?.GetType().Name).Distinct()));
    }

    [Fact]
    public void EachWorldBeginsWithTheUsualSettings()
    {
        PropertyInfo[] settings = [.. FindSettings()];
        using World first = new();
        string usual = Describe(settings);
        foreach (PropertyInfo setting in settings)
            setting.SetValue(null, Change(setting.GetValue(null)));
        Assert.NotEqual(usual, Describe(settings));
        using World second = new();
        Assert.Equal(usual, Describe(settings));
    }

    /// <summary>Leaves a world in the middle of loads, timers, effects, sounds, tasks of other threads and a connection.</summary>
    /// <returns>What nobody may hold on to, and the threads that answer once the world has ended.</returns>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static (WeakReference[] Kept, Thread Answers) UseEverything(ManualResetEventSlim hasEnded, List<string> late)
    {
        using ResourceWorld world = new();
        using Listener server = new(new(IPAddress.Loopback, 0), Path.Combine(world.Folder, "accounts.json"), _ => { });
        using ScriptHost scripts = new();
        EntryPoint entry = SleepingEntry.Add();
        GameUtil.Register(scripts.L);
        world.Write("spark", "spark.template.json", """{ "components": [{ "type": "ParticleSystem" }] }""");
        for (int i = 0; i < 50; i++)
            world.Write($"{i}.txt", "a.txt", "text");

        VXGameSession.Instance.ConnectToServer("127.0.0.1", server.Port, "Ann", "secret");
        world.RunUntil(() => VXGameSession.Instance.IsConnected);
        world.Load("spark");
        scripts.Run("""
            GameUtil.AddGlobalTimer(0.01, false, function() end)
            effect = GameUtil.RequestFx("spark", 1)
            effect:GetComponent("FxOne"):Play(-1)
            GameUtil.RequestSound("none.wav", "skill", 1)
            GameUtil.AddResCache("parked", GameObject.GameObject("parked"))
            """);
        world.RunFrames(3);
        GameObject panel = new("panel", typeof(EmojiText));
        panel.Transform.SetParent(GUIRoot.GetEUIRoot().Transform);
        GUIRoot.GetUIRoot();
        _ = CameraMgr.Instance;
        for (int i = 0; i < 50; i++)
            ResourceCache.LoadAsync($"{i}.txt", syncIO: false, createImmediate: false, _ => Note("load"));
        Thread answers = new(() =>
        {
            hasEnded.Wait();
            Engine.MainThread.Post(() => Note("posted"));
            MainThreadTask.RunAsync(() => Note("task"));
            MainThreadTask.RunUntilFinish(() => Note("awaited task"));
        });
        answers.Start();
        object[] used = [entry, MainCamera.Instance, scripts.State, .. GameObject.FindAll<Component>()];
        return (Array.ConvertAll(used, static one => new WeakReference(one)), answers);

        void Note(string what)
        {
            if (hasEnded.IsSet)
                late.Add(what);
        }
    }

    private static bool AreGone(WeakReference[] references)
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        return !Array.Exists(references, static reference => reference.IsAlive);
    }

    /// <summary>All that is set for the whole client, but for what the player has chosen and what the device is like.</summary>
    private static IEnumerable<PropertyInfo> FindSettings()
        => from type in typeof(EntryPoint).Assembly.GetTypes()
           where !type.ContainsGenericParameters && type != typeof(Translation)
           from property in type.GetProperties(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.FlattenHierarchy)
           where property is { CanRead: true, CanWrite: true, Name: not nameof(SimulatedPhone.IsOnMobileData) }
               && (property.PropertyType == typeof(bool) || property.PropertyType == typeof(int) || property.PropertyType == typeof(float))
           select property;

    private static object Change(object? value) => value switch
    {
        bool isOn => !isOn,
        int number => number + 1,
        _ => (float)value! + 1f,
    };

    private static string Describe(PropertyInfo[] settings)
        => string.Join('\n', settings.Select(static setting => $"{setting.DeclaringType}.{setting.Name} = {setting.GetValue(null)}"));
}
