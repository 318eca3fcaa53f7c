using Client.Lua;

namespace Client.Actors.Motors;

/// <summary>Flies its object to a point, or to another object that may move, within some time.</summary>
[ForScripts(OnlyMarked = true)]
public abstract class Motor : ScriptComponent
{
    /// <summary>In units a second.</summary>
    public float speed = 3f;

    public bool arrived;

    /// <summary>Seconds left.</summary>
    public float duration = 4f;

    /// <summary>From how near the target counts as reached.</summary>
    public float tolerance = 0.2f;

    private LuaFunctionRef? _ended;

    protected Transform? Target { get; private set; }

    /// <summary>The point, or where the target was seen last.</summary>
    protected Vector3 Destination { get; set; }

    /// <summary>Flies to a point.</summary>
    /// <param name="speed">In units a second.</param>
    /// <param name="duration">Seconds that it may take.</param>
    /// <param name="tolerance">From how near the point counts as reached.</param>
    /// <param name="ended">Called once, with the object and whether the time ran out.</param>
    [ForScripts]
    public void Fly(Vector3 destination, float speed, float duration, float tolerance, LuaFunctionRef? ended)
    {
        SetOut(null, speed, duration, tolerance, ended);
        Destination = destination;
        OnFlyStart();
    }

    /// <summary>Flies after another object.</summary>
    /// <inheritdoc cref="Fly(Vector3, float, float, float, LuaFunctionRef?)"/>
    [ForScripts]
    public void Fly(Transform? destination, float speed, float duration, float tolerance, LuaFunctionRef? ended)
    {
        SetOut(destination, speed, duration, tolerance, ended);
        if (!destination.Exists())
        {
            Log.Error("Fly dest must be non-null or VX.Vector3");
            return;
        }
        Destination = destination.Position;
        OnFlyStart();
    }

    public override void OnStart() => OnInit();

    public override void OnFrame()
    {
        if (arrived)
            return;
        duration -= Clock.FrameTime;
        bool isMoving = Step(Clock.FrameTime);
        if (isMoving && duration > 0f)
            return;
        arrived = true;
        foreach (Transform child in Transform.Children.ToArray())
            child.GameObject.SendMessage("Stop");
        this.CallHeldOnce(ref _ended, GameObject, isMoving);
    }

    /// <summary>Runs before the first frame.</summary>
    protected virtual void OnInit() { }

    protected virtual void OnFlyStart() { }

    /// <summary>Goes on for some seconds.</summary>
    /// <returns>Whether the way goes on.</returns>
    protected abstract bool Step(float seconds);

    private void SetOut(Transform? target, float speed, float duration, float tolerance, LuaFunctionRef? ended)
    {
        (Target, this.speed, this.duration, this.tolerance) = (target, speed, duration, tolerance);
        this.Hold(ref _ended, ended);
        arrived = false;
    }
}
