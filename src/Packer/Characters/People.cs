using System.Numerics;
using System.Text.Json.Nodes;
using Engine.Animation;
using Engine.Rendering.Meshes;
using Packer.Island;
using Packer.Models;

namespace Packer.Characters;

/// <summary>The people of the island: their bodies, faces and movements, ready to be placed.</summary>
internal static class People
{
    private const string Folder = "models/people";

    private static readonly (string Name, Look Look)[] Everybody =
    [
        ("wanderer", new() { Scarf = Palette.Lantern }),
        ("gardener", new() { Tunic = Palette.Moss, Sash = Palette.Sand, Trousers = Palette.DarkWood, Hair = Palette.DarkWood, HasHat = true }),
        ("fisher", new() { Tunic = Palette.Rose, Trim = Palette.Sand, Sash = Palette.Night, Trousers = Palette.Stone, Hair = Palette.Wood, HasHat = true }),
        ("scholar", new() { Tunic = Palette.Paper, Trim = Palette.Gold, Sash = Palette.Rose, Trousers = Palette.Sea, Hair = Palette.Stone }),
        ("rival", new() { Tunic = Palette.Night, Trim = Palette.Gold, Sash = Palette.Rose, Trousers = Palette.Ink, Hair = Palette.DarkWood, Scarf = Palette.Rose, CanFall = true }),
    ];

    public static void AddTo(MadeFolder folder)
    {
        List<string> clips = [];
        foreach ((string name, AnimationClip clip) in Moves.All())
        {
            clips.Add($"{Folder}/{name}.clip.json");
            folder.Add(clips[^1], ClipFile.Write(clip));
        }
        folder.Add($"{Folder}/eyes.mesh", Face.Eyes());
        folder.Add($"{Folder}/mouth.mesh", Face.Mouth());
        folder.Add($"{Folder}/sword.mesh", Sword());
        folder.Add($"{Folder}/eyes.png", Face.EyeSheet(Palette.Sea));
        folder.Add($"{Folder}/mouth.png", Face.MouthSheet());
        folder.Add($"{Folder}/skin.material.json", new JsonObject { ["shader"] = "Actors/Body" });
        folder.Add($"{Folder}/eyes.material.json", Sheet("eyes", Face.EyePictures));
        folder.Add($"{Folder}/mouth.material.json", Sheet("mouth", Face.MouthPictures));
        foreach ((string name, Look look) in Everybody)
        {
            folder.Add($"{Folder}/{name}.mesh", new Body(look).Build());
            folder.Add($"{Folder}/{name}.template.json", Template(name, clips, hasSword: name is "wanderer" or "rival", look.CanFall));
        }
    }

    private static JsonObject Sheet(string name, int pictures) => new()
    {
        ["shader"] = "Actors/Face",
        ["textures"] = new JsonObject { ["_MainTex"] = $"{Folder}/{name}.png" },
        ["properties"] = new JsonObject { ["_Tiles"] = pictures },
    };

    private static JsonObject Template(string name, List<string> clips, bool hasSword, bool canFall)
    {
        JsonObject skin = Part.Named("body", Part.Component(
            "SkinnedMeshRenderer",
            ("SharedMesh", $"{Folder}/{name}.mesh"),
            ("SharedMaterials", new JsonArray($"{Folder}/skin.material.json")),
            ("Bones", Skeleton.References()),
            ("RootBone", "#hips"),
            ("LocalBounds", Part.Numbers(0f, 0f, 0f, 2.6f, 2.6f, 2.6f))));
        JsonObject bones = Skeleton.Build(bone => bone switch
        {
            Bone.Head => [Model("eye", "eyes"), Model("mouth", "mouth")],
            Bone.HandRight => [Part.Named("weaponbone_r").At(new(0.005f, -0.05f, 0.015f)).Holding(hasSword ? [Model("sword", "sword", "skin")] : [])],
            Bone.HandLeft => [Part.Named("weaponbone_l").At(new(-0.005f, -0.05f, 0.015f))],
            _ => [],
        }, canFall);
        JsonObject player = Part.Component("ClipPlayer", ("Clip", clips[0]), ("Clips", new JsonArray([.. clips.Select(clip => (JsonNode)clip)])));
        return Part.Named(name, canFall ? [player, Part.Component("RagdollManager")] : [player])
            .Holding(
            [
                bones, skin, Part.Named("pa_position").At(new(0f, 0.95f, 0f)), Part.Named("pa_follow").At(new(0f, 1.2f, -0.6f)),
                Part.Named("pa_hud").At(new(0f, 1.85f, 0f)),
            ]);
    }

    private static JsonObject Model(string name, string mesh, string? material = null)
        => Part.Model(name, $"{Folder}/{mesh}.mesh", $"{Folder}/{material ?? mesh}.material.json");

    /// <summary>A wooden practice sword, its grip at the origin and its blade forwards.</summary>
    private static Mesh Sword()
    {
        ModelBuilder model = new() { Place = Matrix4x4.CreateScale(0.7f, 1f, 1f) * Matrix4x4.CreateRotationX(MathF.PI / 2f) };
        model.Lathe(
            [
                (0f, -0.12f, Palette.DarkWood), (0.02f, -0.115f, Palette.DarkWood), (0.016f, 0.07f, Palette.Rose), (0.045f, 0.072f, Palette.Gold), (0.045f, 0.088f, Palette.Gold),
                (0.024f, 0.09f, Palette.Sand), (0.026f, 0.45f, Palette.Sand), (0.02f, 0.66f, Palette.Paper), (0f, 0.74f, Palette.Paper),
            ],
            sides: 6);
        return model.ToMesh();
    }
}
