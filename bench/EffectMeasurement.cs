using System.Text;
using Client.Core.Files;
using Client.Fx.Playing;
using Client.Res.Bundles;
using Engine.Assets;

namespace Bench;

/// <summary>Effects as a fight shows them: of few kinds, each played again and again.</summary>
public sealed class EffectMeasurement : Measurement
{
    private const int Live = 50;
    private const string Path = "fx/spark";
    private const string Emitter = """
        { "name": "part", "components": [{
            "type": "ParticleSystem", "Rate": 30, "SizeOverLife": [[0, 0], [1, 1]], "ColorOverLife": [{ "Time": 0, "Color": "#fff" }, { "Time": 1, "Color": "#ffffff00" }] }] }
        """;

    public override void Run(Report report)
    {
        string folder = Directory.CreateTempSubdirectory("bench").FullName;
        try
        {
            ResPackWriter pack = new();
            pack.Add("spark.template.json", Encoding.UTF8.GetBytes(
                $$"""{ "components": [{ "type": "FxDuration" }, { "type": "FxLOD" }], "children": [{{Emitter}}, {{Emitter}}, {{Emitter}}] }"""));
            using (FileStream file = File.Create(Directory.CreateDirectory(System.IO.Path.Join(folder, "fx")).FullName + "/spark"))
            {
                new BundleHeaderReader().Save(file);
                file.Write(pack.ToBytes());
            }
            NativeFileReader.InitPackageLayer(0, folder, readsLooseFiles: true);
            using World world = new();
            Play(report, world);
        }
        finally
        {
            NativeFileReader.CloseAllFilePackages();
            Directory.Delete(folder, recursive: true);
        }
    }

    private static void Play(Report report, World world)
    {
        FxCacheMan effects = FxCacheMan.Instance;
        effects.maxFxCount = Live;
        FxOne first = effects.RequestFx(Path, 3)!;
        first.Play(1000f);
        while (first.IsPlaying() && first.GetComponentInChildren<FxLOD>() is null)
            world.RunFrame(0.016f);
        for (int i = 1; i < Live; i++)
            effects.RequestFx(Path, 3)!.Play(100_000f);
        report.Time($"frame with {Live} effects of 3 emitters", "200 us", 1, () => world.RunFrame(0.016f));
        report.Time("playing an effect in place of another", "5 us", Live, () =>
        {
            for (int i = 0; i < Live; i++)
                effects.RequestFx(Path, 3)!.Play(100_000f);
            world.RunFrame(0.016f);
        });
    }
}
