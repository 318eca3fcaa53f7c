using Client.Fx.Playing;
using Engine.Animation;
using Engine.Particles;

namespace Client.Skills.Effects;

/// <summary>Plays the particles and animations of an effect at an actor, in any speed and from any moment.</summary>
public sealed class ActorEffect : SkillEffect
{
    private ParticleSystem[] _particles = [];
    private ClipPlayer[] _clips = [];
    private Animator[] _animators = [];
    private float _speed = 1f;
    private float _tweenTime; // in seconds

    /// <param name="lifeTime">Seconds that it lives once it plays; 0 or less is for ever.</param>
    /// <param name="keepAlive">Whether it waits for somebody to take it away, whatever its time.</param>
    public void Init(float lifeTime, bool keepAlive)
    {
        (this.lifeTime, _tweenTime) = (keepAlive ? 0f : lifeTime, lifeTime);
        Stop(); // until it is played
        _particles = GetComponentsInChildren<ParticleSystem>();
        _clips = GetComponentsInChildren<ClipPlayer>();
        _animators = GetComponentsInChildren<Animator>();
    }

    /// <param name="level">How rich it looks, from 1 to 3.</param>
    public void Play(int level)
    {
        Reset();
        GameObject.SetActive(true);
        GetComponent<VXPlayTween>()?.Play(_tweenTime);
        GetComponent<FxLOD>()?.TurnEnable(true, level);
    }

    /// <summary>Shows the effect as it is some seconds after its start, and holds it there.</summary>
    public void Simulate(float time)
    {
        Play(level: 1);
        foreach (ParticleSystem particles in _particles)
            particles.Simulate(time, withChildren: false);
        foreach (ClipPlayer player in _clips)
        {
            if (!player.Play() || DefaultClip(player) is not { } clip)
                continue;
            clip.Time = time;
            player.Sample();
            player.Stop();
        }
    }

    /// <param name="speed">1 is normal; 0 holds the effect, and its life too.</param>
    public void SetSpeed(float speed)
    {
        _speed = speed;
        foreach (ParticleSystem particles in _particles)
            particles.SimulationSpeed = speed;
        foreach (ClipPlayer player in _clips)
            DefaultClip(player)?.Speed = speed;
        foreach (Animator animator in _animators)
            animator.Speed = speed;
    }

    public override void OnUpdate()
    {
        if (_speed > 0f)
            base.OnUpdate();
    }

    private static ClipState? DefaultClip(ClipPlayer player) => player.Clip.Exists() ? player.GetState(player.Clip.Name) : null;
}
