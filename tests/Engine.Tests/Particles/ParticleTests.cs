using Engine.Particles;
using Engine.Rendering.Views;

namespace Engine.Tests.Particles;

public sealed class ParticleTests : IDisposable
{
    private readonly World _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void ParticlesComeAtTheirRateAndLiveTheirTime()
    {
        ParticleSystem system = Make();
        system.Rate = 20f;
        system.Lifetime = new(0.5f, 0.5f);
        Run(0.45f);
        Assert.InRange(system.ParticleCount, 8, 10);
        Run(2f);
        Assert.InRange(system.ParticleCount, 9, 11);
        system.Stop();
        Assert.True(system.IsPlaying);
        Run(0.55f);
        Assert.Equal(0, system.ParticleCount);
        Assert.False(system.IsPlaying);
    }

    [Fact]
    public void LineWithoutPointsLeavesThePictureWhole() // a camera asks all renderers where they are
    {
        LineRenderer line = new GameObject("line").AddComponent<LineRenderer>();
        line.Positions = null!;
        Assert.Equal(Vector3.Zero, line.Bounds.Size);
    }

    [Fact]
    public void ParticlesOfASystemThatNeverPlayedScatterToo()
    {
        GameObject effect = new("effect");
        effect.SetActive(false);
        ParticleSystem system = effect.AddComponent<ParticleSystem>();
        system.PlaysAutomatically = false;
        effect.SetActive(true);
        system.Emit(10);
        Assert.Equal(10, system.Particles.ToArray().Select(particle => particle.Position).Distinct().Count());
    }

    [Theory]
    [InlineData(3e38f)]
    [InlineData(float.PositiveInfinity)]
    [InlineData(100_000f)]
    public void HoweverFarItIsWoundItLooksAsEver(float seconds)
    {
        ParticleSystem system = Make();
        system.Rate = 20f;
        system.Lifetime = new(0.5f, 0.5f);
        system.Simulate(seconds);
        Assert.InRange(system.ParticleCount, 9, 11);
        system.Emit(int.MaxValue);
        Assert.Equal(system.MaxParticles, system.ParticleCount);
        system.Simulate(float.NaN);
        Assert.Equal(0, system.ParticleCount);
    }

    [Fact]
    public void BurstsComeOnceACycleAndNeverExceedTheMaximum()
    {
        ParticleSystem system = Make();
        system.Rate = 0f;
        system.Duration = 1f;
        system.Lifetime = new(0.4f, 0.4f);
        system.Bursts = [new() { Time = 0f, Count = new(5f, 5f) }, new() { Time = 0.5f, Count = new(30f, 30f) }];
        system.MaxParticles = 12;
        Run(0.1f);
        Assert.Equal(5, system.ParticleCount);
        Run(0.45f);
        Assert.Equal(12, system.ParticleCount);
        Run(0.5f);
        Assert.Equal(5, system.ParticleCount);
        system.Loops = false;
        Run(1f);
        Assert.False(system.IsPlaying);
    }

    [Fact]
    public void AnyMomentCanBeShownAlsoBackwardsAndAlwaysLooksTheSame()
    {
        ParticleSystem system = Make(), below = Make();
        below.Transform.SetParent(system.Transform);
        below.Clear();
        system.Lifetime = new(0.5f, 2f);
        system.Speed = new(1f, 5f);
        system.Gravity = 1f;
        Dictionary<float, Vector3[]> seen = [];
        foreach (float time in (float[])[1.23f, 0.4f, 2.5f, 0.4f, 1.23f])
        {
            system.Simulate(time, withChildren: false);
            Vector3[] positions = system.Particles.ToArray().Select(particle => particle.Position).ToArray();
            Assert.NotEmpty(positions);
            Assert.Equal(seen.TryAdd(time, positions) ? positions : seen[time], positions);
            Assert.Equal(0, below.ParticleCount);
        }
        _world.RunFrame(0.5f);
        Assert.Equal(seen[1.23f].Length, system.ParticleCount); // paused there
        system.Play(withChildren: false);
        _world.RunFrame(0.5f);
        Assert.NotEqual(seen[1.23f][0], system.Particles[0].Position);
    }

    [Fact]
    public void PlayStopAndClearReachTheChildrenOnlyWhenAsked()
    {
        ParticleSystem system = Make(), below = Make();
        below.Transform.SetParent(system.Transform);
        Run(0.5f);
        system.Stop(withChildren: false);
        system.Clear(withChildren: false);
        Assert.Equal((false, true), (system.IsPlaying, below.IsPlaying));
        Assert.True(below.ParticleCount > 0);
        system.Stop();
        system.Clear();
        Assert.False(below.IsPlaying);
        system.Play(withChildren: false);
        Assert.Equal((true, false), (system.IsPlaying, below.IsPlaying));
    }

    [Fact]
    public void SpeedZeroFreezesAndSwitchingOffStartsAnew()
    {
        ParticleSystem system = Make();
        Run(0.5f);
        int count = system.ParticleCount;
        system.SimulationSpeed = 0f;
        Run(3f);
        Assert.Equal(count, system.ParticleCount);
        system.SimulationSpeed = 1f;
        system.GameObject.SetActive(false);
        Assert.Equal(0, system.ParticleCount);
        system.GameObject.SetActive(true);
        Run(0.2f);
        Assert.InRange(system.ParticleCount, 1, count);
    }

    [Fact]
    public void SizeColourAndSpeedFollowTheirCurves()
    {
        ParticleSystem system = Make();
        system.Rate = 0f;
        system.Bursts = [new() { Count = new(1f, 1f) }];
        system.Shape = new() { Kind = EmitterKind.Box, Size = Vector3.Zero };
        system.Lifetime = new(2f, 2f);
        system.Size = new(4f, 4f);
        system.Speed = new(1f, 1f);
        system.SizeOverLife = AnimationCurve.Linear(0f, 1f, 1f, 0f);
        system.SpeedOverLife = new(new CurveKey(0f, 1f, 0f, float.PositiveInfinity), new CurveKey(0.5f, 0f, float.PositiveInfinity, 0f));
        system.ColorOverLife = [new() { Time = 0f, Color = Color.White }, new() { Time = 1f, Color = Color.Clear }];
        system.Simulate(1.5f);
        system.LookOf(system.Particles[0], out float size, out Vector4 color);
        Assert.Equal(1f, size, 0.05f);
        Assert.Equal(0.25f, color.W, 0.05f);
        Assert.Equal(1f, system.Particles[0].Position.Z, 0.05f);
    }

    [Theory]
    [InlineData(EmitterKind.Sphere)]
    [InlineData(EmitterKind.Hemisphere)]
    [InlineData(EmitterKind.Cone)]
    [InlineData(EmitterKind.Circle)]
    public void ShapesKeepToTheirRadius(EmitterKind kind)
    {
        EmitterShape shape = new() { Kind = kind, Radius = 2f, Thickness = 0f, Angle = 30f };
        ParticleRandom random = new(3);
        for (int i = 0; i < 500; i++)
        {
            shape.Choose(ref random, out Vector3 position, out Vector3 direction);
            Assert.Equal(2f, position.Length(), 0.001f);
            Assert.Equal(1f, direction.Length(), 0.001f);
            Assert.True(kind == EmitterKind.Sphere || direction.Z >= -0.001f);
            Assert.True(kind != EmitterKind.Cone || VectorMath.Angle(direction, Axis.Forward) < 30.1f);
        }
    }

    [Fact]
    public void EffectThatFailsCostsOnlyItself()
    {
        Make().Shape = null!; // a script says nil
        ParticleSystem whole = Make();
        Run(0.5f);
        Assert.True(whole.ParticleCount > 0);
    }

    [Fact]
    public void EffectsAreDrawnAndSteadyOnesAllocateNothing()
    {
        new GameObject("camera").AddComponent<Camera>().Transform.Position = new(0f, 0f, -10f);
        ParticleSystem system = Make();
        system.Rate = 500f;
        foreach (ParticleView view in Enum.GetValues<ParticleView>())
        {
            ParticleRenderer renderer = system.GetComponent<ParticleRenderer>()!;
            renderer.View = view;
            renderer.Mesh = new() { Vertices = [Vector3.Zero, Axis.Up, Axis.Right], Triangles = [0, 1, 2] };
            Run(0.5f);
            Assert.True(renderer.IsVisible);
        }
        TrailRenderer trail = new GameObject("trail").AddComponent<TrailRenderer>();
        foreach (ParticleView view in (ParticleView[])[ParticleView.Mesh, ParticleView.Billboard])
        {
            system.GetComponent<ParticleRenderer>()!.View = view;
            Run(2f, () => trail.Transform.Position += new Vector3(0.01f, 0f, 0f));
            Assert.InRange(trail.PositionCount, 5, 14);
            long before = GC.GetAllocatedBytesForCurrentThread();
            Run(1f);
            Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000);
        }
        trail.Clear();
        Assert.Equal(0, trail.PositionCount);
    }

    [Fact]
    public void EveryParticleHasItsTrianglesHoweverManyThereWereBefore()
    {
        EffectMesh effect = new();
        foreach (int quads in (int[])[0, 3, 70, 20_000, 19_500, 5_000, 64, 0, 20_001])
        {
            effect.Begin();
            for (int i = 0; i < quads * 4; i++)
                effect.Add(new(i + 1f), default, Color32.White);
            effect.EndQuads();
            Assert.InRange(effect.Mesh.VertexCount, quads * 4, quads * 4 + 20_000); // what is left over costs time, too
            Assert.InRange(effect.Mesh.Triangles.Length, quads * 6, int.MaxValue);
            Assert.True(effect.Mesh.Vertices[(quads * 4)..].IndexOfAnyExcept(Vector3.Zero) < 0, "old particles are left");
        }
    }

    private static ParticleSystem Make() => new GameObject("effect").AddComponent<ParticleSystem>();

    private void Run(float seconds, Action? eachFrame = null)
    {
        for (int frames = (int)MathF.Round(seconds / 0.01f); frames > 0; frames--)
        {
            _world.RunFrame(0.01f);
            eachFrame?.Invoke();
        }
    }
}
