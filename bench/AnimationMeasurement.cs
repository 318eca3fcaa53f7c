using Engine.Animation;

namespace Bench;

public sealed class AnimationMeasurement : Measurement
{
    private const int Characters = 100;
    private const int Bones = 40;

    public override void Run(Report report)
    {
        using World world = new();
        GameObject template = new("character");
        List<ClipTrack> tracks = [];
        Transform parent = template.Transform;
        string path = "";
        for (int i = 0; i < Bones; i++)
        {
            GameObject bone = new($"bone{i}");
            bone.Transform.SetParent(parent);
            path += i % 5 == 0 ? $"/bone{i}" : "";
            tracks.Add(new()
            {
                Path = i % 5 == 0 ? path[1..] : $"{path[1..]}/bone{i}",
                Member = "LocalRotation",
                Frames = [.. Enumerable.Range(0, 31).Select(frame => Rotations.FromEuler(frame * 3f, i, 0f).AsVector4())],
            });
            if (i % 5 == 0)
                parent = bone.Transform;
        }
        AnimationClip run = new() { Name = "run", Length = 1f, WrapMode = WrapMode.Loop, Tracks = tracks };
        AnimationClip walk = new() { Name = "walk", Length = 1.3f, WrapMode = WrapMode.Loop, Tracks = tracks };
        template.AddComponent<ClipPlayer>().Clips = [run, walk];
        template.SetActive(false);
        List<ClipPlayer> players = [];
        for (int i = 0; i < Characters; i++)
        {
            GameObject character = template.Clone();
            character.SetActive(true);
            players.Add(character.GetComponent<ClipPlayer>()!);
            players[^1].Play("run");
        }
        report.Time($"posing {Characters} characters of {Bones} bones", "1 ms", 1, () => world.RunFrame(0.016f));
        foreach (ClipPlayer player in players)
        {
            ClipState walking = player.GetState("walk")!;
            walking.Enabled = true;
            walking.Weight = player.GetState("run")!.Weight = 0.5f;
        }
        report.Time("the same with two clips each", "2 ms", 1, () => world.RunFrame(0.016f));
    }
}
