using System.Numerics;
using System.Text.Json.Nodes;
using Engine.Maths;
using Packer.Characters;
using Packer.Models;
using Packer.Painting;

namespace Packer.Island;

/// <summary>The stages on which artists and level designers look at the isle and its people.</summary>
internal static class ToolStages
{
    private const string Folder = "arts/stages", Person = "models/people/wanderer.template.json";
    private const string Previous = "<size=40>‹</size>", Next = "<size=40>›</size>"; // arrows on buttons

    /// <summary>Grass that gives way grows around it.</summary>
    private static readonly Vector2 Meadow = new(4f, 26f);

    /// <summary>What of a person can be touched.</summary>
    private static readonly (string Name, Bone Bone, Vector3 Center, float Radius)[] TouchParts =
    [
        ("ui_head", Bone.Head, new(0f, 0.17f, 0f), 0.19f), ("ui_chest", Bone.Chest, new(0f, 0.05f, 0f), 0.16f), ("ui_hand", Bone.HandRight, new(0f, -0.04f, 0f), 0.1f),
        ("ui_Hip", Bone.Hips, new(0f, 0f, 0f), 0.15f), ("ui_leg", Bone.CalfLeft, new(0f, -0.05f, 0f), 0.12f), ("ui_foot", Bone.FootLeft, new(0f, -0.02f, 0.06f), 0.1f),
    ];

    public static void AddTo(MadeFolder folder)
    {
        AddWalk(folder, "plain", "原样 <size=24>As it is modelled</size>");
        AddWalk(folder, "lod", "远近模型 <size=24>With far forms</size>");
        AddWalk(folder, "occlusion", "远近模型与裁剪 <size=24>With far forms and culling</size>", Part.Component(
            "TestLayerDistance", ("Layer0Default", 45f), ("Layer9Building", 60f), ("Layer11NPC", 40f), ("Layer22Grass", 20f)));
        AddWalk(folder, "static", "静态合批 <size=24>Static things in one</size>");
        AddWalk(folder, "several", "多场景 <size=24>Several scenes at once</size>");
        AddRunner(folder);
        AddFlight(folder);
        AddTable(folder);
        AddLevels(folder);
        AddGround(folder);
        AddMinimap(folder);
        AddTouch(folder);
    }

    /// <summary>Adds the isle as artists compare it: with and without far forms, and with things that are known not to move.</summary>
    public static void AddVariants(MadeFolder folder, JsonObject isle)
    {
        folder.Add($"{Folder}/isle_plain.template.json", Simplify((JsonObject)isle.DeepClone(), keepsFarForms: false, keepsStatic: false));
        folder.Add($"{Folder}/isle_lod.template.json", Simplify((JsonObject)isle.DeepClone(), keepsFarForms: true, keepsStatic: false));
        folder.Add($"{Folder}/isle_static.template.json", Simplify((JsonObject)isle.DeepClone(), keepsFarForms: false, keepsStatic: true));
    }

    private static JsonObject Simplify(JsonObject part, bool keepsFarForms, bool keepsStatic)
    {
        if (!keepsStatic)
            part.Remove("static");
        part["components"]?.AsArray().RemoveAll(component => component!["type"]!.GetValue<string>() is var type
            && (type == "WalkableGround" || (type == "LodGroup" && !keepsFarForms))); // nobody looks for ways here
        if (part["children"] is not JsonArray children)
            return part;
        if (!keepsFarForms)
            children.RemoveAll(static child => child!["name"]!.GetValue<string>() == "Far");
        foreach (JsonNode? child in children)
            Simplify((JsonObject)child!, keepsFarForms, keepsStatic);
        return part;
    }

    /// <summary>Adds a stage on which somebody walks about one variant of the isle, with the way to the others.</summary>
    private static void AddWalk(MadeFolder folder, string name, string title, JsonObject? onCamera = null)
    {
        JsonObject eye = Eye(yaw: 250f, distance: 7f);
        if (onCamera is not null)
            eye["children"]![0]!["children"]![0]!["components"]!.AsArray().Add(onCamera);
        Vector2 size = new(190f, 48f);
        List<JsonObject> scenes = [];
        foreach ((string scene, string text) in (ReadOnlySpan<(string, string)>)
            [("OriOne", "原样 Plain"), ("OriOne&LOD", "远近 LOD"), ("OriOne&LOD&Occlusion", "裁剪 Culling"), ("OriOne&StaticBatching", "合批 Static"), ("MutiScene", "多场景 Several")])
        {
            JsonObject button = StagePanel.Button($"Button_{scene}", StagePanel.UpperRight, new(-32f, -30f - scenes.Count * 58f), size, text);
            button["components"]!.AsArray().Add(Part.Component("PointerClickTrigger", ("m_OnPointerClick", StagePanel.Calling("controls", "OnClickLoadScene"))));
            scenes.Add(button);
        }
        JsonObject panel = StagePanel.Make(title, "WASD  跑 run   ·   拖动 drag  转镜头 look",
        [
            .. scenes,
            StagePanel.Button("2d", StagePanel.UpperRight, new(-130f, -340f), new(92f, 48f), "2D", "controls", "OnClick2dCamBtn"),
            StagePanel.Button("3d", StagePanel.UpperRight, new(-32f, -340f), new(92f, 48f), "3D", "controls", "OnClick3dCamBtn"),
            StagePanel.Button("back", StagePanel.UpperRight, new(-32f, -398f), size, "返回技能 Skills", "controls", "OnClickBack"),
            Stick().Holding(
            [
                StagePanel.Box(
                    "knob", StagePanel.Middle, Vector2.Zero, new(96f), Disc($"{StagePanel.Light}d8"),
                    Part.Component("BeginDragTrigger", ("m_OnBeginDrag", StagePanel.Calling("controls", "OnDragDirBtnBegin"))),
                    Part.Component("DragTrigger", ("m_OnDrag", StagePanel.Calling("controls", "OnDragDirBtn"))),
                    Part.Component("EndDragTrigger", ("m_OnEndDrag", StagePanel.Calling("controls", "OnDragDirBtnEnd")))).WithId("knob"),
            ]),
        ]);
        panel["components"]!.AsArray().Add(Part.Component(
            "Joysticks", ("_speed", 4.6f), ("_dirBtn", "#knob"), ("_camController", "#eye"), ("_agent", "#walker")).WithId("controls"));
        panel["children"]!.AsArray().Insert(0, StagePanel.Fill(
            "camera_pad", Part.Component("Empty4Raycast"), Part.Component("DragTrigger", ("m_OnDrag", StagePanel.Calling("controls", "OnDragCamDir")))));
        Add(folder, name, Part.Named("walk", Part.Component("FPS")).Holding([Sun(), eye, Walker(Ground.Square), Fence(), panel]));
    }

    /// <summary>Somebody in high grass who is steered by the stick of the game.</summary>
    private static void AddRunner(MadeFolder folder)
    {
        folder.Add($"{Folder}/grass.material.json", new JsonObject { ["shader"] = "Isle/Leaves", ["properties"] = new JsonObject { ["_Wind"] = 1f, ["_GivesWay"] = 1f } });
        List<JsonObject> tufts = [];
        for (int i = 0; i < 420; i++)
        {
            Vector2 place = Meadow + Around(Noise.At(i, 1, 77), MathF.Sqrt(Noise.At(i, 2, 77)) * 5.5f);
            tufts.Add(Part.Model("tuft", $"models/isle/tuft{i % 3}.mesh", $"{Folder}/grass.material.json")
                .At(Ground.PointAt(place) - Axis.Up * 0.05f, Noise.At(i, 3, 77) * 360f, 1.3f + Noise.At(i, 4, 77) * 0.7f).On("Grass").WithoutShadow());
        }
        JsonObject walker = Walker(Meadow);
        foreach (JsonObject component in (ReadOnlySpan<JsonObject>)
            [Part.Component("ThirdPersonCharacterForTest", ("m_MoveSpeedMultiplier", 4.6f)), Part.Component("ThirdPersonUserControlForTest", ("m_InputManager", "#input"))])
            walker["components"]!.AsArray().Add(component);
        JsonObject stick = With(With(Stick(), Part.Component("VirtualJoystick", ("JoystickGraphic", "#knob"))), Part.Component("TouchJoystick").WithId("stick"));
        JsonObject knob = StagePanel.Box("knob", StagePanel.Middle, Vector2.Zero, new(96f), Disc($"{StagePanel.Light}d8")).WithId("knob");
        knob["components"]![1]!["RaycastTarget"] = false;
        Add(folder, "runner", Part.Named("runner", Part.Component("TestGrass"), Part.Component("InputManager", ("Joystick", "#stick")).WithId("input")).Holding(
        [
            Sun(), Eye(yaw: 65f, distance: 5f), walker, Fence(), Part.Named("Grass").Holding(tufts),
            StagePanel.Make("角色与草地 <size=24>A runner in the grass</size>", "WASD  或摇杆 or the stick   跑 run", stick.Holding([knob])),
        ]));
    }

    /// <summary>A flight around the isle, with what the camera knows of distances in a corner.</summary>
    private static void AddFlight(MadeFolder folder)
    {
        folder.Add($"{Folder}/depth.material.json", new JsonObject { ["shader"] = "Custom/DepthPicture" });
        Vector3[] way = [new(0f, 12f, 0f), .. Enumerable.Range(0, 5).Select(static i => OnGround(Around(i * 0.4f, 36f)) + Axis.Up * (i % 2 == 0 ? 12f : 17f))]; // a star over the isle
        JsonObject camera = MainCamera(near: 2f).At(new(-50f, 34f, -76f), turn: 33f);
        camera["components"]![0]!["DepthTextures"] = "Depth";
        foreach (JsonObject component in (ReadOnlySpan<JsonObject>)
            [Part.Component("FlyCam", ("moveSpeed", 6f), ("rotateSpeed", 0.6f), ("magnitudeMax", 28f)), Part.Component("TestDepth"), Part.Component("TestLayerDistance", ("Layer22Grass", 34f)), Part.Component("StageView")])
            camera["components"]!.AsArray().Add(component);
        Add(folder, "flight", Part.Named("flight", Part.Component("FPS")).Holding(
        [
            Sun(), camera,
            Part.Named("Way", Part.Component("WaypointCam")).At(way[0]).Holding([.. way.Skip(1).Select(point => Part.Named("point").At(point - way[0]))]),
            StagePanel.Make(
                "环岛飞行 <size=24>Around the isle</size>", "右下：深度图   ·   lower right: how far away everything is",
                StagePanel.Card("frame", StagePanel.LowerRight, new(-24f, 20f), new(568f, 346f)).Holding(
                    [StagePanel.Box("depth", StagePanel.Middle, new(0f, 2f), new(496f, 279f), Part.Component("RawImage", ("Material", $"{Folder}/depth.material.json")))])),
        ]));
    }

    /// <summary>A long list over the jetty.</summary>
    private static void AddTable(MadeFolder folder)
    {
        folder.Add($"{Folder}/cell.template.json", StagePanel.Box("cell", StagePanel.UpperLeft, Vector2.Zero, new(250f, 84f),
            Part.Component("Image", ("Sprite", "arts/ui/button.sprite.json"), ("Type", "Sliced"), ("Color", "#f0e2c6")), Part.Component("UITableViewCell")).Holding(
            [StagePanel.Fill("text", Part.Component("Text", ("Content", ""), ("FontSize", 26), ("Color", StagePanel.Dark), ("Alignment", "MiddleCenter"), ("RaycastTarget", false)))]));
        JsonObject grid = Part.Component(
            "GridLayoutGroup", ("CellSize", Part.Numbers(250f, 84f)), ("Spacing", Part.Numbers(14f, 14f)), ("Constraint", "FixedColumnCount"), ("ConstraintCount", 3));
        JsonObject content = StagePanel.Box("content", StagePanel.UpperLeft, Vector2.Zero, new(778f, 600f), grid).WithId("content");
        JsonObject view = StagePanel.Box(
            "view", StagePanel.Middle, new(0f, 4f), new(778f, 640f), Part.Component("Empty4Raycast"), Part.Component("RectMask2D"),
            Part.Component("ScrollRect", ("Content", "#content"), ("Horizontal", false)), Part.Component("UITableView"),
            Part.Component("TestTableView", ("cellPrefab", $"{Folder}/cell.template.json")));
        Add(folder, "table", Part.Named("table").Holding(
        [
            Sun(), With(MainCamera().At(new(12f, 7f, -48f), turn: -14f), Part.Component("StageView")),
            StagePanel.Make(
                "长表格 <size=24>A long table</size>", "拖动或滚轮 drag or wheel   ·   100 格 cells",
                StagePanel.Card("card", StagePanel.Middle, new(0f, -40f), new(880f, 760f)).Holding([view.Holding([content])])),
        ]));
    }

    /// <summary>The isle from above with the marks of a level: houses, places, ways and a selection on the water.</summary>
    private static void AddLevels(MadeFolder folder)
    {
        List<JsonObject> marks = [];
        foreach ((Vector2 place, _, _) in World.Houses)
            marks.Add(Mark("GizmosArea", Ground.PointAt(place) + Axis.Up * 2.5f, ("m_MyName", "House"), ("m_Size", Part.Numbers(8f, 5f, 8f))));
        foreach ((Vector2 place, float radius) in (ReadOnlySpan<(Vector2, float)>)[(Ground.Square, 7f), (Ground.Hilltop, 6f), (Ground.Landing, 5f)])
            marks.Add(Mark("GizmosArea", Ground.PointAt(place) + Axis.Up * 1.2f, ("m_Shape", "Circle"), ("m_Radius", radius), ("m_Color", "#f2bf62")));
        marks.Add(Mark("GizmosCube", Ground.PointAt(Vector2.Zero) + Axis.Up, ("m_MyName", "Garden"), ("m_Size", Part.Numbers(Garden.HalfSize * 2f, 2f, Garden.HalfSize * 2f))));
        foreach (Vector2[] path in Ground.Paths)
            marks.Add(Mark("GizmosPatrol", default, ("m_type", 2), ("m_posList", Points(path, above: 0.7f))));
        marks.Add(Mark("GizmosPatrol", default, ("m_type", 3), ("m_posList", Points([.. Enumerable.Range(0, 40).Select(static i => Around(i / 40f, 33f))], above: 0.7f))));
        marks.Add(Mark("SelectorGizmos", default, ("vecs", new JsonArray(
            [Part.Numbers(47f, -17f), Part.Numbers(57f, -12f), Part.Numbers(59f, 5f), Part.Numbers(52f, 13f), Part.Numbers(47f, 2f)]))));
        Add(folder, "levels", Part.Named("levels", Part.Component("LevelStage"), Part.Component("LevelInfoEdit", ("mapId", 1))).Holding(
        [
            Sun(), Overview(), .. marks,
            StagePanel.Make(
                "关卡标记 <size=24>Marks of a level</size>",
                "<color=#8fb4ff>蓝 areas</color>   ·   <color=#ffd98a>黄 places</color>   ·   <color=#8df08d>绿 boxes, selection</color>   ·   <color=#ff9a8a>红 patrols</color>"),
        ]));

        static JsonObject Mark(string type, Vector3 place, params ReadOnlySpan<(string Member, JsonNode? Value)> members)
            => Part.Named(type, Part.Component(type, members), Part.Component("AreaEdit")).At(place);
    }

    /// <summary>Where one can walk, with a lantern that tries the ways and somebody who patrols.</summary>
    private static void AddGround(MadeFolder folder)
    {
        Vector2[] goals = [.. Ground.Paths.SelectMany(static path => path), .. Enumerable.Range(0, 12).Select(static i => Around(i / 12f, 27f))];
        JsonObject robot = Part.Named("robot", Part.Component("RobotMove", ("PathMap", Points(goals)))).At(Ground.PointAt(Ground.Landing)).Holding(
            [Part.Model("lantern", "models/isle/lantern.mesh", "arts/isle/lantern.material.json").At(Axis.Up * 2.4f, size: 4f)]);
        JsonObject guard = Part.Named("guard", Part.Component(
            "NpcPatrol", ("m_patrolType", 2), ("m_patrolPos", Points(Ground.Paths[1])), ("m_idleTime", 2f), ("m_idleAnimation", "@idle"), ("m_moveAnimation", "@walk01")));
        guard["base"] = Person;
        Add(folder, "ground", Part.Named("ground", Part.Component("NavSample")).Holding(
        [
            Sun(), Overview(), robot, guard,
            StagePanel.Make("可行走的地面 <size=24>Where one can walk</size>", "灯笼随机寻路 the lantern tries ways   ·   G  日志写下所指之物 the log tells what the pointer is on"),
        ]));
    }

    /// <summary>The map of the isle, north up.</summary>
    private static void AddMinimap(MadeFolder folder)
    {
        const int pixels = 1024;
        const float height = 300f; // from there the sun doesn't glitter on the water
        JsonObject camera = With(MainCamera().At(new(0f, height, 0f)), Part.Component(
            "MinimapMaker", ("mapId", 1), ("fileName", "isle"), ("targetPixelWidth", pixels), ("targetPixelHeight", pixels)).WithId("maker"));
        camera["rotation"] = Part.Numbers(90f, 0f, 0f);
        (camera["components"]![0]!["IsOrthographic"], camera["components"]![0]!["OrthographicSize"]) = (true, 50f);
        JsonObject panel = StagePanel.Make(
            "小地图 <size=24>The map</size>", "",
            StagePanel.Card("card", StagePanel.Middle, new(0f, -10f), new(900f, 900f)).Holding(
                [StagePanel.Box("picture", StagePanel.Middle, new(0f, 4f), new(824f, 824f), Part.Component("RawImage").WithId("picture"))]),
            StagePanel.Text("facts", StagePanel.LowerLeft, new(36f, 20f), new(1400f, 60f), "", 20, "LowerLeft").WithId("facts"),
            StagePanel.Button("make", StagePanel.UpperRight, new(-32f, -30f), new(210f, 52f), "重新生成 Make", "stage", "Make"));
        panel["children"]!.AsArray().Insert(0, StagePanel.Fill("back", Part.Component("Image", ("Color", "#3f6f80"))));
        panel["components"]!.AsArray().Add(Part.Component("MinimapStage", ("maker", "#maker"), ("picture", "#picture"), ("facts", "#facts")).WithId("stage"));
        Add(folder, "minimap", Part.Named("minimap").Holding([Sun(), camera, panel]));
    }

    /// <summary>People who react when they are touched, and the panel to choose how.</summary>
    private static void AddTouch(MadeFolder folder)
    {
        foreach (string name in (string[])["wanderer", "weaver"])
        {
            JsonObject parts = [];
            foreach ((string part, Bone bone, Vector3 center, float radius) in TouchParts)
            {
                JsonObject shape = Part.Component("SphereCollider", ("Center", Part.Numbers(center.X, center.Y, center.Z)), ("Radius", radius), ("IsTrigger", true));
                parts[Skeleton.PathOf(bone)] = new JsonObject { ["children"] = new JsonArray(Part.Named(part, shape).On("UI_Forever")) };
            }
            folder.Add($"arts/avatar/prefab/ui_{name}.template.json", new JsonObject { ["base"] = $"models/people/{name}.template.json", ["name"] = $"ui_{name}", ["parts"] = parts });
        }
        JsonObject row = StagePanel.Box("row", StagePanel.UpperLeft, new(44f, -150f), new(540f, 54f)).WithId("row").Holding(
        [
            StagePanel.Text("part", StagePanel.LowerLeft, Vector2.Zero, new(130f, 54f), "", 24, "MiddleLeft", StagePanel.Dark),
            StagePanel.Button("previous", StagePanel.LowerLeft, new(134f, 4f), new(46f, 46f), Previous),
            StagePanel.Text("act", StagePanel.LowerLeft, new(186f, 0f), new(300f, 54f), "", 22, "MiddleCenter", StagePanel.Dark),
            StagePanel.Button("next", StagePanel.LowerLeft, new(492f, 4f), new(46f, 46f), Next),
        ]);
        row["active"] = false;
        JsonObject camera = With(MainCamera(), Part.Component("StageView")).WithId("camera").At(new(0.75f, 1.05f, -4.1f));
        JsonObject panel = StagePanel.Make(
            "触摸动作 <size=24>Touch and react</size>", "点击身体 click the head, the chest, a hand …",
            StagePanel.Card("card", StagePanel.UpperRight, new(-24f, -120f), new(640f, 620f)).Holding(
            [
                StagePanel.Button("previous", StagePanel.UpperLeft, new(44f, -62f), new(56f, 56f), Previous, "controls", "ShowPreviousModel"),
                StagePanel.Text("model", StagePanel.UpperLeft, new(110f, -62f), new(420f, 56f), "", 32, "MiddleCenter", StagePanel.Dark).WithId("model"),
                StagePanel.Button("next", StagePanel.UpperLeft, new(540f, -62f), new(56f, 56f), Next, "controls", "ShowNextModel"),
                row,
                StagePanel.Text("nothing", StagePanel.UpperLeft, new(44f, -150f), new(552f, 54f), "没有可触摸的部位  nothing to touch", 22, "MiddleCenter", StagePanel.Dark).WithId("nothing"),
                StagePanel.Text("saved", StagePanel.LowerLeft, new(44f, 50f), new(320f, 52f), "", 20, "MiddleLeft", StagePanel.Dark).WithId("saved"),
                StagePanel.Button("save", StagePanel.LowerRight, new(-44f, 50f), new(220f, 52f), "保存 Save", "controls", "Save"),
            ]));
        panel["components"]!.AsArray().Add(Part.Component("TouchPanel", ("scene", "#scene"), ("model", "#model"), ("row", "#row"), ("nothing", "#nothing"), ("saved", "#saved")).WithId("controls"));
        Add(folder, "touch", Part.Named("touch", Part.Component(
            "TouchScene", ("Camera", "#camera"), ("PlayerParent", "#place"), ("PlayerName", "ui_wanderer")).WithId("scene")).Holding(
            [camera, Part.Named("Place").WithId("place").At(Vector3.Zero, turn: 180f), panel]));
    }

    /// <summary>Adds a stage that waits until all of it is in place.</summary>
    private static void Add(MadeFolder folder, string name, JsonObject stage)
    {
        stage["active"] = false;
        folder.Add($"{Folder}/{name}.template.json", stage);
    }

    private static JsonObject Sun()
    {
        JsonObject sun = Part.Named("Sun", Part.Component("Light", ("Color", "#ffe6bd"), ("Intensity", 1.05f), ("ShadowStrength", 0.72f)));
        sun["rotation"] = Part.Numbers(38f, -52f, 0f);
        return sun;
    }

    /// <summary>Looks at the walker.</summary>
    private static JsonObject Eye(float yaw, float distance)
    {
        JsonObject eye = SkillStage.Eye();
        JsonArray components = eye["components"]!.AsArray();
        (components[0]!["id"], components[0]!["_target"]) = ("eye", "#walker");
        components.Add(Part.Component("StageView", ("yaw", yaw), ("distance", distance)));
        return eye;
    }

    private static JsonObject MainCamera(float near = 0.3f)
    {
        JsonObject camera = SkillStage.MainCamera();
        camera["components"]![0]!["NearPlane"] = near;
        return camera;
    }

    /// <summary>The wanderer, who stays on the ground and outside walls.</summary>
    private static JsonObject Walker(Vector2 place)
    {
        JsonObject walker = Part.Named(
            "walker",
            Part.Component("CapsuleCollider", ("IsTrigger", true)), // the mover is solid itself
            Part.Component("CharacterMover", ("Radius", 0.3f), ("Height", 1.6f), ("Center", Part.Numbers(0f, 0.8f, 0f)))).At(Ground.PointAt(place) + Axis.Up * 0.02f).On("HostPlayer");
        walker["base"] = Person;
        return walker.WithId("walker");
    }

    /// <summary>Keeps the walker out of the deep water, behind which there is no ground. It goes round the isle and its jetty, unseen.</summary>
    private static JsonObject Fence()
    {
        const float wading = -0.6f, jettyHalf = 1.05f, jettyEnd = -48.9f;
        const int posts = 72;
        float jetty = MathF.Atan2(Ground.Landing.Y - 5f, Ground.Landing.X) / MathF.Tau, gap = 0.004f; // in turns
        Vector2[] line =
        [
            .. Enumerable.Range(0, posts + 1).Select(i => Shore(jetty + gap + i * (1f - 2f * gap) / posts)),
            new(Ground.Landing.X - jettyHalf, jettyEnd), new(Ground.Landing.X + jettyHalf, jettyEnd),
        ];
        return Part.Named("Fence").Holding(line.Select((post, i) => Board(post, line[(i + 1) % line.Length])));

        static Vector2 Shore(float turn)
        {
            float radius = 30f;
            while (Ground.HeightAt(Around(turn, radius)) > wading)
                radius += 0.25f;
            return Around(turn, radius);
        }

        static JsonObject Board(Vector2 from, Vector2 to)
        {
            Vector2 way = to - from;
            return Part.Named("board", Part.Component("BoxCollider", ("Size", Part.Numbers(0.2f, 8f, way.Length() + 0.2f))))
                .At(OnGround((from + to) / 2f), turn: MathF.Atan2(way.X, way.Y) * Scalar.RadiansToDegrees).On("Invisible");
        }
    }

    /// <summary>Sees the whole isle.</summary>
    private static JsonObject Overview()
    {
        JsonObject camera = With(MainCamera().At(new(0f, 66f, -84f)), Part.Component("StageView"));
        camera["rotation"] = Part.Numbers(41f, 0f, 0f);
        return camera;
    }

    private static JsonArray Points(Vector2[] places, float above = 0f) => new([.. places.Select(place =>
        Ground.PointAt(place) is var point ? Part.Numbers(point.X, MathF.Max(point.Y, 0f) + above, point.Z) : null)]);

    private static JsonObject With(JsonObject part, JsonObject component)
    {
        part["components"]!.AsArray().Add(component);
        return part;
    }

    /// <summary>What a knob rests on. Its place is its middle.</summary>
    private static JsonObject Stick()
    {
        JsonObject stick = StagePanel.Box("stick", StagePanel.LowerLeft, new(185f, 185f), new(230f, 230f), Disc($"{StagePanel.Dark}60"));
        stick["components"]![0]!["Pivot"] = Part.Numbers(0.5f, 0.5f);
        return stick;
    }

    private static JsonObject Disc(string color) => Part.Component("Image", ("Sprite", "arts/ui/disc.sprite.json"), ("Color", color));

    private static Vector2 Around(float turn, float radius)
    {
        (float sine, float cosine) = MathF.SinCos(turn * MathF.Tau);
        return new Vector2(cosine, sine) * radius;
    }

    private static Vector3 OnGround(Vector2 place) => new(place.X, 0f, place.Y);
}
