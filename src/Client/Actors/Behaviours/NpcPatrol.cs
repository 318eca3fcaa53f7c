using Client.Actors.Looks;
using Client.Timers;
using Client.Worlds.Ground;

namespace Client.Actors.Behaviours;

/// <summary>Walks a character of the scene from point to point, with a pause at each.</summary>
public sealed class NpcPatrol : ScriptComponent
{
    private readonly MoveBehavior _move = new();
    private ActionComponent? _actions;
    private PatrolState _state;
    private int _step; // there and back: 1 or -1, 0 before the first point
    private int _point;
    private float _idleTime; // seconds of the pause so far

    /// <summary>The points in the world.</summary>
    public Vector3[] m_patrolPos = [];

    public PatrolType m_patrolType;

    /// <summary>Seconds at each point.</summary>
    public float m_idleTime;

    /// <summary>The actions for standing and for walking.</summary>
    public string m_idleAnimation = "", m_moveAnimation = "";

    public void SetPatrolData(List<Vector3> points, PatrolType type, float idleTime, string idleAnimation, string moveAnimation)
    {
        m_patrolPos = [.. points];
        m_patrolType = type;
        m_idleTime = idleTime;
        (m_idleAnimation, m_moveAnimation) = (idleAnimation, moveAnimation);
    }

    public override void OnCreate()
    {
        _move.BindTransform(Transform);
        _actions = GetComponent<ActionComponent>();
    }

    public override void OnEnable()
    {
        if (m_patrolType == PatrolType.None || m_patrolPos.Length < 2)
            Enabled = false;
    }

    public override void OnStart()
    {
        Transform.Position = m_patrolPos[0];
        GoOn();
    }

    public override void OnFrame()
    {
        if (_state == PatrolState.Idle)
        {
            _idleTime += Clock.FrameTime;
            if (_idleTime >= m_idleTime)
                GoOn();
        }
        else if (_move.Tick(Clock.FrameTime))
        {
            if (m_idleTime > 0f)
                Rest();
            else
                GoOn();
        }
    }

    private void GoOn()
    {
        if (m_patrolPos.Length == 0) // taken away meanwhile
            return;
        _point = NextPoint();
        Vector3 target = m_patrolPos[_point], offset = target - Transform.Position;
        if (offset.Flat().LengthSquared() > 0f)
            Transform.Forward = offset.Flat().Normalized(); // the move turns only those who have an actor's component
        _move.Init(target, target, GroundProbe.DirToAngle16(offset.X, offset.Z), 1f, TimeUtil.Server.GetServerMillisecondsTime());
        _actions?.PlayAnimation(m_moveAnimation);
        _state = PatrolState.Move;
    }

    private void Rest()
    {
        _actions?.PlayAnimation(m_idleAnimation);
        _state = PatrolState.Idle;
        _idleTime = 0f;
    }

    private int NextPoint()
    {
        switch (m_patrolType)
        {
            case PatrolType.Random:
                return Random.Shared.Next(m_patrolPos.Length);
            case PatrolType.ThereAndBack:
                int last = m_patrolPos.Length - 1, next = Math.Clamp(_point + _step, 0, last); // there may be fewer points than before
                _step = next == 0 ? 1 : next == last ? -1 : _step;
                return next;
            case PatrolType.Round:
                return (_point + 1) % m_patrolPos.Length;
            default:
                return 0;
        }
    }
}
