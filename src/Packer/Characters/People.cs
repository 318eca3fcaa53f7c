/*
 * Makes the files that people consist of and puts them into a MadeFolder. AddTo first adds what is
 * shared, such as the clips from Moves, the sword, and the sheets and materials of eyes and mouth,
 * and then a model, a template and a portrait for each entry of Everybody, all drawn from its
 * Look. The template ties them together by name alone: its keys have to match the nodes that Model
 * makes, and its paths the files that AddTo adds.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using Engine.Animation;
using Engine.Maths;
using Packer.Models;
using SharpGLTF.Schema2;
using Mesh = Engine.Rendering.Meshes.Mesh;

namespace Packer.Characters;

/// <summary>The people of the island: their bodies, faces and movements, ready to be placed.</summary>
internal static class People
{
    private const string Folder = "models/people";

    /// <summary>
    /// Has to stand above Everybody: static fields are set in the order of the text, and further
    /// down it would still be empty when the looks read it.
    /// </summary>
    private static readonly Color Tanned = Color.Lerp(Palette.Dawn, Palette.Wood, 0.3f);

    /// <summary>
    /// Names become file names next to the shared ones, so they have to differ from each other and
    /// from "sword", "mouth", "ghost" and the eyes. What a look leaves out keeps its default: the
    /// wanderer has bright eyes and a tail because those kinds are 0. The first entry also supplies
    /// the player's picture in AddTo.
    /// </summary>
    private static readonly (string Name, Look Look)[] Everybody =
    [
        ("wanderer", new() { Scarf = Palette.Lantern, HasSword = true }),
        ("gardener", new() { Tunic = Palette.Moss, Sash = Palette.Sand, Trousers = Palette.DarkWood, Hair = Palette.DarkWood, HairKind = HairKind.Long,
            Face = FaceKind.Gentle, HasHat = true, Height = 0.96f }),
        ("fisher", new() { Tunic = Palette.Rose, Trim = Palette.Sand, Sash = Palette.Night, Trousers = Palette.Stone, Hair = Palette.Paper,
            HairKind = HairKind.Short, Face = FaceKind.Old, Skin = Tanned, HasBeard = true, HasHat = true, Height = 0.95f }),
        ("scholar", new() { Tunic = Palette.Paper, Trim = Palette.Gold, Sash = Palette.Rose, Trousers = Palette.Sea, Hair = Palette.Ink,
            HairKind = HairKind.Long, Face = FaceKind.Calm, Height = 1.05f }),
        ("weaver", new() { Tunic = Palette.Blossom, Trim = Palette.Paper, Sash = Palette.Jade, Trousers = Palette.Paper, Boots = Palette.Rose,
            Hair = Palette.DarkWood, HairKind = HairKind.Buns, Face = FaceKind.Gentle, Height = 0.9f }),
        ("keeper", new() { Tunic = Palette.Stone, Trim = Palette.Lantern, Sash = Palette.Lantern, Trousers = Palette.Night, Hair = Palette.Stone,
            HairKind = HairKind.Short, Face = FaceKind.Old, HasBeard = true }),
        ("sailor", new() { Tunic = Palette.Night, Trim = Palette.Paper, Sash = Palette.Rose, Trousers = Palette.Sand, Hair = Palette.DarkWood,
            HairKind = HairKind.Short, Skin = Tanned, Scarf = Palette.Paper, HasSword = true, Height = 1.02f }),
        ("dancer", new() { Tunic = Palette.Rose, Trim = Palette.Gold, Sash = Palette.Gold, Trousers = Palette.Night, Hair = Palette.Ink,
            HairKind = HairKind.Buns, Face = FaceKind.Gentle, Scarf = Palette.Jade, HasSword = true, Height = 0.95f }),
        ("rival", new() { Tunic = Palette.Night, Trim = Palette.Gold, Sash = Palette.Rose, Trousers = Palette.Ink, Hair = Palette.DarkWood,
            HairKind = HairKind.Short, Face = FaceKind.Calm, Skin = Tanned, Scarf = Palette.Rose, HasSword = true, CanFall = true, Height = 1.04f }),
    ];

    public static void AddTo(MadeFolder folder)
    {
        // Collects the paths of the clips as they are added; Template needs the whole list, so
        // this loop comes before the one over people.
        List<string> clips = [];
        foreach ((string name, AnimationClip clip) in Moves.All())
        {
            clips.Add($"{Folder}/{name}.clip.json");
            folder.Add(clips[^1], ClipFile.Write(clip));
        }
        folder.Add($"{Folder}/sword.mesh", Sword());
        folder.Add($"{Folder}/sword.material.json", new JsonObject { ["shader"] = "Actors/Body" });
        folder.Add($"{Folder}/ghost.material.json", new JsonObject { ["shader"] = "Actors/Ghost" });
        folder.Add($"{Folder}/mouth.png", Face.MouthSheet());
        folder.Add($"{Folder}/mouth.material.json", Sheet("mouth", Face.MouthPictures));
        // One sheet and one material for each kind, not for each person: the fisher and the keeper
        // both point to "eyes_old".
        foreach (FaceKind kind in Enum.GetValues<FaceKind>())
        {
            folder.Add($"{Folder}/{EyesOf(kind)}.png", Face.EyeSheet(kind));
            folder.Add($"{Folder}/{EyesOf(kind)}.material.json", Sheet(EyesOf(kind), Face.EyePictures));
        }
        foreach ((string name, Look look) in Everybody)
        {
            folder.Add($"{Folder}/{name}.glb", Model(look));
            folder.Add($"{Folder}/{name}.template.json", Template(name, look, clips));
            folder.Add($"{Folder}/{name}.png", Portrait.Of(look));
        }
        // Taken by position, so another first entry in Everybody would change this picture.
        folder.Add("arts/gui/tex_all_act/card_icon_v2/tx_card_shuangdaonv_5.png", Portrait.Of(Everybody[0].Look)); // the player's own, for whoever writes dialogues
    }

    /// <summary>
    /// The single source of this name: AddTo uses it for the files and Template to refer to them,
    /// so the two cannot drift apart.
    /// </summary>
    private static string EyesOf(FaceKind kind) => $"eyes_{kind.ToString().ToLowerInvariant()}";

    /// <summary>
    /// Expects a picture of the same name in the folder, as AddTo adds just before; the number of
    /// pictures has to be that of the sheet.
    /// </summary>
    private static JsonObject Sheet(string name, int pictures) => new()
    {
        ["shader"] = "Actors/Face",
        ["textures"] = new JsonObject { ["_MainTex"] = $"{Folder}/{name}.png" },
        ["properties"] = new JsonObject { ["_Tiles"] = pictures },
    };

    /// <summary>Bones, skin and face, as they would come out of a modelling program.</summary>
    private static byte[] Model(Look look)
    {
        ModelFile model = new();
        // Indexed by the value of Bone, which the casts below rely on.
        Node[] bones = Skeleton.AddTo(model);
        model.AddSkin("body", new Body(look).Build(), bones);
        // Eyes and mouth hang on the head bone alone and so move with it stiffly, while the body
        // is bound to all the bones.
        model.AddSkin("eye", Face.Eyes(), bones[(int)Bone.Head]);
        model.AddSkin("mouth", Face.Mouth(), bones[(int)Bone.Head]);
        // Template finds this node by its name to hang the sword on it. The left one mirrors it in
        // x.
        model.Add("weaponbone_r", new(0.005f, -0.05f, 0.015f), bones[(int)Bone.HandRight]);
        model.Add("weaponbone_l", new(-0.005f, -0.05f, 0.015f), bones[(int)Bone.HandLeft]);
        return model.ToBytes();
    }

    /// <summary>What the game adds to a model: shaders, movements, a shape to touch, and points to hang things on.</summary>
    private static JsonObject Template(string name, Look look, List<string> clips)
    {
        // Each key is the path of a node in the model, each value what is added to it. The scale
        // acts on the skeleton's root, so the sizes given further down for the person as a whole
        // are multiplied by the height separately. The nodes are built anew for everyone, since a
        // JsonNode can have only one parent.
        JsonObject parts = new()
        {
            [Skeleton.RootName] = new JsonObject { ["scale"] = Part.Numbers(look.Height, look.Height, look.Height) },
            ["body"] = new JsonObject { ["shader"] = "Actors/Body" },
            ["eye"] = Showing(EyesOf(look.Face)),
            ["mouth"] = Showing("mouth"),
        };
        if (look.HasSword)
            parts[$"{Skeleton.PathOf(Bone.HandRight)}/weaponbone_r"] = new JsonObject { ["children"] = new JsonArray(Part.Model("sword", $"{Folder}/sword.mesh", $"{Folder}/sword.material.json")) };
        // Everybody gets every clip, even the blow for those without a sword.
        List<JsonNode> components =
        [
            Part.Component("ActionComponent", ("animations", new JsonArray([.. clips.Select(Action)]))),
            Part.Component("PlayerWink"),
            Part.Component("PlayerSpeak"),
            Part.Component("HeadLookController", ("segments", new JsonArray(Gaze(Bone.Spine, Bone.Chest, 0.15f, 25f), Gaze(Bone.Neck, Bone.Head, 0.7f, 60f)))),
            Part.Component("LodGroup", ("Size", 0.12f), ("Levels", new JsonArray(new JsonObject { ["ScreenHeight"] = 0.005f, ["Renderers"] = new JsonArray("#/eye", "#/mouth") }))),
        ];
        // Grows with the person: for the weaver, at 0.9, the centre is at 0.756 and the height is
        // 1.674.
        JsonObject framing = new() { ["center"] = Part.Numbers(0f, 0.84f * look.Height, 0f), ["height"] = 1.86f * look.Height };
        components.Add(Part.Component("EUIModelAdapter", ("CanRotation", false), ("prefabs", new JsonArray(framing))));
        if (look.HasSword)
            components.Add(Part.Component("CanYing", ("mat", $"{Folder}/ghost.material.json")));
        if (look.CanFall)
        {
            components.AddRange([Part.Component("RagdollManager"), Part.Component("RagdollHelperHum"), Part.Component("RigidBody", ("IsKinematic", true))]);
            foreach (Bone bone in Enum.GetValues<Bone>())
            {
                // Skips bones for which there are no parts, be it null or an empty array. The
                // assignment replaces an entry under the same path; the sword is kept because its
                // key lies one level below the hand.
                if (BodyParts.Of(bone) is { Length: > 0 } body)
                    parts[Skeleton.PathOf(bone)] = new JsonObject { ["components"] = new JsonArray(body) }.On("Ignore Raycast");
            }
        }
        // Half the height as the centre puts the lower end of the capsule on the ground: the
        // rival, at 1.04, is 1.664 tall with the centre at 0.832.
        float height = 1.6f * look.Height;
        components.Add(Part.Component("CapsuleCollider", ("Center", Part.Numbers(0f, height / 2f, 0f)), ("Height", height), ("Radius", 0.25f)));
        // Copies the list of components, so whatever is to be added to it has to come before. Of
        // the three points only the one for the hud follows the height, 0.25 above the head.
        JsonObject person = Part.Named(name, [.. components]).On("NPC").Holding(
        [
            Part.Named("pa_position").At(new(0f, 0.95f, 0f)), Part.Named("pa_follow").At(new(0f, 1.2f, -0.6f)), Part.Named("pa_hud").At(new(0f, 1.6f * look.Height + 0.25f, 0f)),
        ]);
        person["base"] = $"{Folder}/{name}.glb";
        person["parts"] = parts;
        return person;
    }

    /// <summary>A clip under the name that the game has for it: "@idle" for "idle.clip.json".</summary>
    private static JsonNode Action(string clip)
    {
        // Cuts off the double ending as a whole; Path.GetFileNameWithoutExtension would leave
        // "idle.clip".
        string name = Path.GetFileName(clip).Replace(".clip.json", "");
        return new JsonObject { ["clip"] = clip, ["clipName"] = name, ["Action"] = $"@{name}" };
    }

    /// <summary>Bones that turn to what somebody looks at.</summary>
    private static JsonObject Gaze(Bone first, Bone last, float share, float most) => new()
    {
        ["firstTransform"] = $"#/{Skeleton.PathOf(first)}", ["lastTransform"] = $"#/{Skeleton.PathOf(last)}",
        ["bendingMultiplier"] = share, ["maxAngleDifference"] = 90f, ["maxBendingAngle"] = most,
    };

    /// <summary>
    /// Takes the name of a material without folder and ending; it has to be one that AddTo made
    /// with Sheet.
    /// </summary>
    private static JsonObject Showing(string material) => new()
    {
        ["components"] = new JsonArray(Part.Component("SkinnedMeshRenderer", ("SharedMaterials", new JsonArray($"{Folder}/{material}.material.json")))),
    };

    /// <summary>A wooden practice sword, its grip at the origin and its blade forwards.</summary>
    private static Mesh Sword()
    {
        // The profile below runs along y, and the quarter turn about x lays it along z, which is
        // forwards. Narrowing x to 0.7 makes the round shape flatter.
        ModelBuilder model = new() { Placement = Matrix4x4.CreateScale(0.7f, 1f, 1f) * Matrix4x4.CreateRotationX(MathF.PI / 2f) };
        // Each point is a radius, a place along the sword and a colour. The radius of 0 at both
        // ends closes the shape; the grip reaches from -0.12 to 0.07 and so encloses the origin,
        // and the wide gold ring after it is the guard.
        model.Lathe(
            [
                (0f, -0.12f, Palette.DarkWood), (0.02f, -0.115f, Palette.DarkWood), (0.016f, 0.07f, Palette.Rose), (0.045f, 0.072f, Palette.Gold), (0.045f, 0.088f, Palette.Gold),
                (0.024f, 0.09f, Palette.Sand), (0.026f, 0.45f, Palette.Sand), (0.02f, 0.66f, Palette.Paper), (0f, 0.74f, Palette.Paper),
            ],
            sides: 6);
        return model.ToMesh();
    }
}
