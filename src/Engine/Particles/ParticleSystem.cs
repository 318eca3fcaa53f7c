using Engine.Collisions;
using Engine.Scene.Saving;

namespace Engine.Particles;

/// <summary>An effect of many small things that are born, fly and fade. A <see cref="ParticleRenderer"/> beside it shows them.</summary>
/// <remarks>Ranges are pairs of the least and the greatest value; each particle gets one in between. +z is the way out.</remarks>
[ForScripts]
[Requires(typeof(ParticleRenderer))]
public sealed class ParticleSystem : Component, IListed<ParticleSystem>
{
    /// <summary>Winding forward goes in steps of this many seconds, so that it ends the same however far it goes.</summary>
    private const float WindStep = 1f / 50f;

    /// <summary>Seconds that are wound in such steps. What was before has mostly faded, and takes no more than <see cref="EarlySteps"/>.</summary>
    private const float WoundFinely = 60f;

    private const int EarlySteps = 1000;

    /// <summary>Seconds of a cycle; bursts count from its start.</summary>
    public float Duration = 5f;

    /// <summary>Whether cycles repeat until somebody stops them.</summary>
    public bool Loops = true;

    /// <summary>Seconds before the first cycle.</summary>
    public float StartDelay;

    /// <summary>Whether it starts when its object becomes active.</summary>
    public bool PlaysAutomatically = true;

    /// <summary>Particles a second.</summary>
    public float Rate = 10f;

    /// <summary>Particles for each unit that the emitter moves.</summary>
    public float RateOverDistance;

    public List<ParticleBurst> Bursts = [];

    public EmitterShape Shape = new();

    /// <summary>Seconds that a particle lives.</summary>
    public Vector2 Lifetime = new(1f, 1f);

    /// <summary>Units a second at birth.</summary>
    public Vector2 Speed = new(2f, 2f);

    public Vector2 Size = new(0.2f, 0.2f);

    /// <summary>Degrees at birth.</summary>
    public Vector2 Rotation;

    /// <summary>Degrees a second.</summary>
    public Vector2 Spin;

    /// <summary>The colour at birth; of several, each particle gets one in between.</summary>
    public List<Color> Colors = [Color.White];

    /// <summary>How much of the world's gravity pulls; below 0 they rise.</summary>
    public float Gravity;

    /// <summary>Damping: the share of its speed that a particle loses in a second.</summary>
    public float Drag;

    /// <summary>Factors over the life from 0 to 1; none: 1 all the time.</summary>
    public AnimationCurve? SizeOverLife;
    public AnimationCurve? SpeedOverLife;

    /// <summary>Colours that the particle's own is multiplied by over its life.</summary>
    public List<ColorKey> ColorOverLife = [];

    /// <summary>Whether particles move along with the emitter after their birth.</summary>
    public bool IsLocal;

    private Particle[] _particles = [];
    private ParticleRandom _random;
    private uint _seed;
    private double _time; // a float would stutter after some hours
    private float _debt;
    private bool _isEmitting;
    private Vector3 _lastPosition;

    private AnimationCurve? _sizeCurve, _speedCurve;
    private float[]? _sizeTable, _speedTable;
    private Vector4[]? _colorTable;

    /// <summary>How fast it all runs: 0 freezes it.</summary>
    [Saved]
    public float SimulationSpeed { get; set; } = 1f;

    /// <summary>No more than this many at a time.</summary>
    [Saved]
    public int MaxParticles { get; set => field = Math.Clamp(value, 0, 100_000); } = 1000;

    public int ParticleCount { get; private set; }

    /// <summary>Seconds since the first cycle began.</summary>
    public float Time => (float)Math.Max(_time, 0d);

    /// <summary>Whether it runs: more particles will come, or some are still there.</summary>
    public bool IsPlaying => !IsPaused && IsAlive;

    public bool IsPaused { get; private set; }

    public bool IsAlive => _isEmitting || ParticleCount > 0;

    internal ReadOnlySpan<Particle> Particles => _particles.AsSpan(0, ParticleCount);

    /// <summary>The box around all particles, in the world, without their size.</summary>
    internal Bounds ParticleBounds { get; private set; }

    /// <summary>The greatest size that any particle has now.</summary>
    internal float LargestSize { get; private set; }

    /// <summary>Starts it, or lets it go on after a pause.</summary>
    public void Play(bool withChildren = true)
    {
        if (IsPaused && IsAlive)
            IsPaused = false;
        else if (!_isEmitting)
            Restart(++World.Current.System<EffectSystem>().LastSeed);
        ForChildren(withChildren, static child => child.Play(withChildren: false));
    }

    public void Pause(bool withChildren = true)
    {
        IsPaused = true;
        ForChildren(withChildren, static child => child.Pause(withChildren: false));
    }

    /// <summary>Lets no more particles come; those that are there live on.</summary>
    public void Stop(bool withChildren = true)
    {
        _isEmitting = IsPaused = false;
        ForChildren(withChildren, static child => child.Stop(withChildren: false));
    }

    /// <summary>Takes all particles away; new ones go on coming if it plays.</summary>
    public void Clear(bool withChildren = true)
    {
        ParticleCount = 0;
        ForChildren(withChildren, static child => child.Clear(withChildren: false));
    }

    /// <summary>Shows how it looks after some seconds, and pauses there. From a restart the same time always looks the same.</summary>
    /// <param name="withChildren">Whether the systems below go along.</param>
    /// <param name="restart">Whether to count from the start; otherwise from now.</param>
    public void Simulate(float seconds, bool withChildren = true, bool restart = true)
    {
        if (restart)
        {
            ParticleCount = 0;
            Restart(_seed == 0 ? ++World.Current.System<EffectSystem>().LastSeed : _seed);
        }
        seconds = seconds > 0f ? MathF.Min(seconds, 1e9f) : 0f; // scripts come with anything
        float early = MathF.Max(seconds - WoundFinely, 0f);
        Wind(early, MathF.Max(early / EarlySteps, WindStep));
        Wind(seconds - early, WindStep);
        MeasureBounds();
        IsPaused = true;
        ForChildren(withChildren, child => child.Simulate(seconds, withChildren: false, restart));
    }

    /// <summary>Lets some particles come at once.</summary>
    public void Emit(int count)
    {
        if (_seed == 0)
            Prepare(++World.Current.System<EffectSystem>().LastSeed);
        EmitNow(count, Transform.Position);
    }

    public override void OnEnable()
    {
        if (PlaysAutomatically)
            Play(withChildren: false);
    }

    public override void OnDisable()
    {
        Stop(withChildren: false);
        Clear(withChildren: false);
    }

    internal void RunFrame(float seconds)
    {
        if (IsPaused || !IsAlive)
            return;
        Advance(seconds * SimulationSpeed);
        MeasureBounds();
    }

    private void Restart(uint seed)
    {
        Prepare(seed);
        _time = -StartDelay;
        _debt = 0f;
        _isEmitting = true;
        IsPaused = false;
        _lastPosition = Transform.Position;
    }

    private void Prepare(uint seed)
    {
        _seed = seed;
        _random = new(seed);
        LifeTable.Update(ref _sizeTable, _sizeCurve = SizeOverLife);
        LifeTable.Update(ref _speedTable, _speedCurve = SpeedOverLife);
        LifeTable.Update(ref _colorTable, ColorOverLife);
    }

    private void Wind(float seconds, float step)
    {
        int steps = (int)(seconds / step);
        for (int i = 0; i < steps; i++)
            Advance(step);
        Advance(seconds - steps * step);
    }

    private void Advance(float seconds)
    {
        if (!(seconds > 0f))
            return;
        Age(seconds);
        double from = _time;
        _time += seconds;
        Vector3 position = Transform.Position;
        if (_isEmitting && _time > 0f)
            EmitOverTime(Math.Max(from, 0d), _time, position);
        _lastPosition = position;
    }

    private void Age(float seconds)
    {
        if (_sizeCurve != SizeOverLife || _speedCurve != SpeedOverLife)
        {
            LifeTable.Update(ref _sizeTable, _sizeCurve = SizeOverLife);
            LifeTable.Update(ref _speedTable, _speedCurve = SpeedOverLife);
        }
        Vector3 pull = Gravity == 0f ? Vector3.Zero : Physics.Gravity * (Gravity * seconds);
        if (IsLocal && Gravity != 0f)
            pull = Transform.InverseTransformDirection(pull);
        float kept = MathF.Max(1f - Drag * seconds, 0f);
        Span<Particle> particles = _particles.AsSpan(0, ParticleCount);
        int left = 0;
        for (int i = 0; i < particles.Length; i++)
        {
            ref Particle particle = ref particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Lifetime)
                continue;
            particle.Velocity = (particle.Velocity + pull) * kept;
            particle.Position += particle.Velocity * (seconds * LifeTable.At(_speedTable, particle.Life));
            particle.Rotation += particle.Spin * seconds;
            if (left != i)
                particles[left] = particle;
            left++;
        }
        ParticleCount = left;
    }

    private void EmitOverTime(double from, double to, Vector3 position)
    {
        double end = Loops ? to : Math.Min(to, Duration);
        float span = (float)(end - from);
        if (span > 0f)
        {
            float wanted = Rate * span + RateOverDistance * Vector3.Distance(position, _lastPosition);
            float before = _debt;
            _debt += wanted;
            int count = Math.Min((int)_debt, MaxParticles);
            for (int i = 1; i <= count; i++)
            {
                float share = Scalar.Clamp01((i - before) / wanted); // each at its own moment, so that a fast emitter leaves no clumps
                Emit((float)(to - from) - span * share, Vector3.Lerp(_lastPosition, position, share));
            }
            _debt -= MathF.Floor(_debt);
        }
        foreach (ParticleBurst burst in Bursts)
        {
            if (burst.Time <= Duration && IsPassed(burst.Time, from, to))
                EmitNow((int)MathF.Round(_random.Within(burst.Count)), position);
        }
        if (!Loops && to >= Duration)
            _isEmitting = false;
    }

    /// <summary>Whether a moment of the cycle lies in a stretch of time; the very start belongs to the first one.</summary>
    private bool IsPassed(float moment, double from, double to)
    {
        if (!Loops || Duration <= 0f)
            return moment >= from && moment < to;
        double cycle = Math.Floor(from / Duration) * Duration;
        (from, to) = (from - cycle, to - cycle);
        return (moment >= from && moment < to) || moment + Duration < to;
    }

    private void EmitNow(int count, Vector3 position)
    {
        for (int i = Math.Min(count, MaxParticles - ParticleCount); i > 0; i--)
            Emit(0f, position);
    }

    /// <param name="age">How long ago it was born.</param>
    /// <param name="position">Where the emitter was then.</param>
    private void Emit(float age, Vector3 position)
    {
        if (ParticleCount >= MaxParticles)
            return;
        if (ParticleCount == _particles.Length)
            Array.Resize(ref _particles, Math.Min(Math.Max(ParticleCount * 2, 32), MaxParticles));
        Shape.Choose(ref _random, out Vector3 offset, out Vector3 direction);
        float speed = _random.Within(Speed);
        Particle particle = new()
        {
            Lifetime = MathF.Max(_random.Within(Lifetime), 0.001f),
            Age = age,
            Size = _random.Within(Size),
            Rotation = _random.Within(Rotation),
            Spin = _random.Within(Spin),
            Color = ChooseColor(),
        };
        if (IsLocal)
        {
            particle.Position = offset;
            particle.Velocity = direction * speed;
        }
        else
        {
            Vector3 scale = Transform.LossyScale;
            particle.Position = position + Transform.TransformDirection(offset * scale);
            particle.Velocity = Transform.TransformDirection(direction) * (speed * MathF.Abs(scale.X));
            particle.Size *= MathF.Abs(scale.X);
        }
        particle.Position += particle.Velocity * age;
        if (age < particle.Lifetime)
            _particles[ParticleCount++] = particle;
    }

    private Color ChooseColor()
    {
        if (Colors.Count < 2)
            return Colors.Count == 0 ? Color.White : Colors[0];
        float step = _random.Next() * (Colors.Count - 1);
        int index = (int)step;
        return Color.Lerp(Colors[index], Colors[index + 1], step - index);
    }

    /// <summary>What a particle looks like at its age.</summary>
    internal void LookOf(in Particle particle, out float size, out Vector4 color)
    {
        float life = particle.Life;
        size = particle.Size * LifeTable.At(_sizeTable, life);
        color = particle.Color * LifeTable.At(_colorTable, life);
    }

    private void MeasureBounds()
    {
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        float largest = 0f;
        foreach (ref readonly Particle particle in Particles)
        {
            min = Vector3.Min(min, particle.Position);
            max = Vector3.Max(max, particle.Position);
            largest = MathF.Max(largest, particle.Size);
        }
        LargestSize = largest;
        Bounds bounds = ParticleCount == 0 ? new(IsLocal ? Vector3.Zero : Transform.Position, Vector3.Zero) : Bounds.FromMinMax(min, max);
        ParticleBounds = IsLocal ? bounds.Transform(Transform.LocalToWorld) : bounds;
    }

    private void ForChildren(bool areMeant, Action<ParticleSystem> call)
    {
        foreach (ParticleSystem child in areMeant ? GetComponentsInChildren<ParticleSystem>() : [])
        {
            if (child != this)
                call(child);
        }
    }
}
