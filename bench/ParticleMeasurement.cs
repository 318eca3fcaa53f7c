using Engine.Maths;
using Engine.Particles;
using Engine.Rendering.Views;

namespace Bench;

public sealed class ParticleMeasurement : Measurement
{
    private const int Count = 20_000;

    public override void Run(Report report)
    {
        using World world = new();
        ParticleSystem system = new GameObject("effect").AddComponent<ParticleSystem>();
        system.MaxParticles = Count;
        system.Rate = Count;
        system.Lifetime = new(1f, 1.4f);
        system.Gravity = 0.5f;
        system.SizeOverLife = AnimationCurve.EaseInOut(0f, 1f, 1f, 0f);
        system.ColorOverLife = [new() { Time = 0f, Color = Color.White }, new() { Time = 1f, Color = Color.Clear }];
        system.Simulate(2f);
        system.Play();
        report.Time($"moving {Count:N0} particles", "1 ms", 1, () => world.RunFrame(0.016f));
        new GameObject("camera").AddComponent<Camera>().Transform.Position = new(0f, 0f, -30f);
        report.Time($"moving {Count:N0} particles and writing their mesh", "3 ms", 1, () => world.RunFrame(0.016f));
    }
}
