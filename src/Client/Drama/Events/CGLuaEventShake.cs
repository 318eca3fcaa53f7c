using Client.Lua;

namespace Client.Drama.Events;

/// <summary>Shakes something, less and less. It stays where the last jolt has left it.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class CGLuaEventShake : CGLuaEvent
{
    /// <summary>How far it goes at first, to both sides of each axis.</summary>
    public Vector3 amount;

    /// <summary>Seconds.</summary>
    public float time;

    /// <summary>Who is shaken; when empty, this object.</summary>
    public string id = "";

    private float _remain;
    private GameObject? _target;

    protected override (string Name, ScriptValue Value)[] Params =>
        [id.Length > 0 ? ("id", id) : ("target", GameObject), ("amount", amount), ("time", time)];

    /// <summary>The scripts have found what is to be shaken.</summary>
    [ForScripts]
    public void Shake(GameObject? target, Vector3 amount, float seconds)
        => (_target, this.amount, time, _remain) = (target, amount, seconds, seconds);

    protected override void OnBegin()
    {
        base.OnBegin();
        _remain = time;
    }

    protected override void OnUpdate()
    {
        _remain -= Clock.FrameTime;
        if (_remain < 0f || time <= 0f)
        {
            _target = null;
            Finish();
        }
        else if (_target.Exists() && Clock.FrameTime > 0f)
        {
            Vector3 reach = amount * (_remain / time);
            _target.Transform.Position += new Vector3(
                GameRandom.Range(-reach.X, reach.X), GameRandom.Range(-reach.Y, reach.Y), GameRandom.Range(-reach.Z, reach.Z));
        }
    }
}
