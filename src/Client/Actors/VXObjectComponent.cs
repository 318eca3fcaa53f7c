using Client.Input;
using Client.Lua;
using Client.Timers;
using Client.UI.Hud;
using Engine.Animation;

namespace Client.Actors;

/// <summary>Makes a scene object an actor of the game: scripts put one on every player, monster and bystander.</summary>
/// <remarks>
/// It runs the actor's behaviours (one of each kind at most) and timers, and tells the actor's script table when it is
/// clicked, changes its region, and how far it is from the player.
/// </remarks>
[Unread("IsHost")]
[LateOrder(-1)] // before the camera and the scripts look where it is
public sealed partial class VXObjectComponent : ScriptComponent, IClickable
{
    /// <summary>Seconds between two measurements of the way to the player.</summary>
    private const float DistanceInterval = 0.5f;

    private static readonly PerWorld<Vector3> Host = new();
    private static readonly PerWorld<bool> ShowsTexts = new(static () => true);

    private readonly ScriptTable _script = new();
    private TimerService? _timers;
    private ObjectComponentRectList? _regions;
    private double _lastDistanceTime = -1000f;

    /// <summary>Where the player's actor stood at the end of the last frame.</summary>
    public static Vector3 HostPosition { get => Host.Value; private set => Host.Value = value; }

    /// <summary>Off: no actor shows new texts.</summary>
    public static bool EnableHudText { get => ShowsTexts.Value; set => ShowsTexts.Value = value; }

    /// <summary>Whether this is the player's own actor.</summary>
    public bool IsHost { get; set; }

    /// <summary>Moves don't turn the actor.</summary>
    public bool LockTarget { get; set; }

    /// <summary>Whether a strike has thrown it and it hasn't landed yet.</summary>
    public bool InFly { get; set; }

    /// <summary>How high the last strike of this flight has thrown it; metres.</summary>
    public float HitFlyHeight { get; set; }

    /// <summary>The height in the world that the flight may reach.</summary>
    public float HitFlyTop { get; set; }

    /// <summary>Names the actor's script table.</summary>
    public void InitObjRef(LuaReference script, bool isHost)
    {
        if (_script.IsSet)
            Log.Error("set ObjRef only once");
        _script.Set(script);
        IsHost = isHost;
    }

    /// <summary>Somebody has tapped the actor.</summary>
    public void OnClick() => _script.TryCall("OnClick");

    /// <inheritdoc cref="TimerService.AddTimer"/>
    public int AddTimer(float interval, bool once, LuaReference callback, LuaReference? argument, TimerKind kind, float speed)
    {
        if (_timers is null)
            TimerService.RegisterOwner(_timers = new(), GameObject);
        return _timers.AddTimer(interval, once, callback, argument, kind, speed);
    }

    public void RemoveTimer(int id) => _timers?.RemoveTimer(id);

    public void ResetTimer(int id) => _timers?.ResetTimer(id);

    public void SetTimerSpeed(int id, float speed) => _timers?.SetTimerSpeed(id, speed);

    /// <summary>Adds a region of the ground; where several overlap, the first one counts.</summary>
    public void AddRegion(int id, float minX, float minZ, float maxX, float maxZ)
        => (_regions ??= new()).Add(id, new(minX, minZ, maxX - minX, maxZ - minZ));

    /// <summary>Forgets all regions, also the one that the actor is in.</summary>
    public void ClearRegions() => _regions = null;

    /// <summary>Tells the actor's script how far it is from the player, heights aside.</summary>
    public void CalcDistToHost() => _script.SetField("m_DistToHost", (Transform.Position - HostPosition).Flat().Length());

    public override void OnEnable() => GameObject.GetComponentInChildren<ClipPlayer>()?.Play();

    public override void OnFrame()
    {
        _timers?.Tick(owner: this);
        if (this.Exists() && _regions?.Update(Transform.Position) == true)
            _script.TryCall("OnChangeRegion", _regions.CurrentId);
    }

    public override void OnLateFrame()
    {
        RunBehaviors(GameTime.FrameTime);
        if (IsHost)
            HostPosition = Transform.Position;
        else if (GameTime.Now > _lastDistanceTime + DistanceInterval)
        {
            _lastDistanceTime = GameTime.Now;
            CalcDistToHost();
        }
    }

    /// <remarks>Not left to the destroy callback, which actors that never were active don't get.</remarks>
    protected override void ReleaseResources()
    {
        ClearAllBehavior();
        _script.Release();
        if (_timers is not null)
        {
            _timers.Clear();
            TimerService.UnregisterOwner(_timers);
        }
        base.ReleaseResources();
    }

    /// <inheritdoc cref="HUDText2.Add(string, string, int, float, Vector3, bool, bool)"/>
    public void SetHudTextString(string text, string fontName, int fontSize, float duration, Vector3 velocity, bool gravity, bool placeAtOffset)
    {
        if (EnableHudText)
            GameObject.GetOrAddComponent<VXPateTextComponent>().SetHudTextString2(text, fontName, fontSize, duration, velocity, gravity, placeAtOffset);
    }

    internal void SetUHudTextString(in CombatText text)
    {
        if (EnableHudText)
            GameObject.GetOrAddComponent<EUIPateTextComponent>().SetHudTextString3(text);
    }
}
