using Client.Lua;

namespace Client.Drama.Events;

/// <summary>Lets somebody play an animation.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class CGLuaEventPlayAni : CGLuaEvent
{
    public bool extraAniClip;
    public string id = "";
    public string animationName = "";
    public int resourceID;
    public PlayAniLoop loop = PlayAniLoop.Once;
    public PlayAniType type = PlayAniType.Alone;
    public float speed = 1f;

    /// <summary>The part of the animation that is played, in shares of its length.</summary>
    public float start, end = 1f;

    private float _remain;

    protected override (string Name, ScriptValue Value)[] Params =>
    [
        ("id", id), ("extraAni", extraAniClip), ("resourceID", resourceID), ("animation", animationName), ("loop", (int)loop),
        ("speed", speed), ("starttime", start), ("endtime", end), ("type", (int)type),
    ];

    /// <summary>The scripts know how long the animation takes.</summary>
    /// <param name="seconds">From now on.</param>
    [ForScripts]
    public void SetEndTime(float seconds) => _remain = seconds;

    protected override void OnBegin()
    {
        _remain = 10f;
        base.OnBegin();
    }

    protected override void OnUpdate() => CountDown(ref _remain);
}
