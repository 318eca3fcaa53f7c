using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Tools.Stages;

namespace Client.Tests;

/// <summary>Whatever files can name is at work somewhere: in the sample game, or on a stage for developers.</summary>
public sealed partial class ShownComponentsTests
{
    /// <summary>Classes that nothing shows yet.</summary>
    private static readonly string[] Unseen =
    [
        "AccelerationMove", "AdaptationTextSpacing", "Animator", "AtlasImage", "AutoSize", "BarrageLine", "BarrageResetTween", "BindToTarget",
        "BossCamMotion", "BrakkaSDKCallback", "ButtonEx", "CanvasRenderer", "CGCameraMove", "ChangeFrameImage", "CinemaAudioEx", "CircleOutline",
        "CommonTips", "CullingArea_Auto", "CullingCamera_Auto", "CustomDragEventHandler", "CustomFont", "Delay", "DeleteCutscene", "DragGameObject",
        "DragImage", "DrawLine", "Dropdown", "DropdownExt", "DunmorSDKCallback", "DynamicObj", "EmptyPloygon4Raycast", "EnableDepthBuffer",
        "EskarSDKCallback", "EUIDragFollow", "EUIModel", "EUIPlaySound_PX", "EUISpriteAnimation", "EUIToggleObjects", "EventSystemChecker",
        "FlippableGraphic", "GDragEventDispatcher", "GrayImage", "GuaGuaLe", "GUI3DMixCameraMgr", "GUIRecorder", "HUDFollowTarget", "HUDNumber", "HUDText",
        "HUDText3", "InputFieldExtend", "JTSDKCallback", "KiroSDKCallback", "KoreaSDKCallback", "Label", "LensFlareLayer", "LightmapSavingData",
        "LinearLayoutGroup", "LookerCamera", "LoopHorizontalScrollRect", "MainMap", "MainPostCamera", "MapAnimTriggle", "MapCameraControll", "Mask",
        "MediaPlayer", "MeshImage", "MobileInputCheck", "MobileMoviePlayEnd", "ModifiedShadow", "Morlane2SDKCallback", "MorlaneSDKCallback", "MyComponent",
        "MyMask", "NavDebug", "NestedPrefab", "ObjectClick", "ObstructCube", "OceanCamera", "OrbitCamera", "OrganEdit", "Outline8", "OZSDKCallback",
        "ParticleLayerControl", "ParticleOrderLayerAuto", "PartnerModelSetting", "PeluSDKCallback", "PhyColliderTriger", "PhysicsRaycaster", "PlayerMove",
        "PolygonEmptyRaycast", "PolygonOutline", "PrefabABPath", "RandomText", "RectMask3D", "RectMaskItem3D", "ReflectionProbe", "RouteStreamer", "RTT",
        "SceneActionGroup", "SceneCameraHub", "SceneObjTrigger", "ScreenOrientationSelector", "SelectImage", "ShakeTarget", "SliderAnimation",
        "SliderMoveText", "SolvigSDKCallback", "SorterTag", "StartCG", "StaticAttributes", "SubPanel", "Tavren2SDKCallback", "TavrenSDKCallback", "Terrain",
        "TerrainCollider", "TerrainMger", "TextSpacing", "Toggle", "ToggleGroup", "TopTalkSizeScale", "TouchInputModule", "TweenAnimation", "U8SDKCallback",
        "UIActivator", "UIDelayNotify", "UIEvaluation", "UIJoystick", "UIParticle", "UISceneObjectAnimation", "UISelfDeactive", "UISelfDestory",
        "VistorSDKCallback", "VXCameraFocus", "VXMonoEventBehavor", "VXTweenFastVignette", "WeatherManager", "WEventPlayOther", "WKPlayTween",
        "WKTweenFieldOfView", "WKTweenOrthoSize", "WKTweenTransform", "WKTweenVolume", "WKTweenWidth", "WKWrapContent", "WPath", "ZephSDKCallback",
    ];

    [Fact]
    public void EachComponentStandsInContentOrIsAddedByTheProgram()
    {
        string root = Path.Combine(Folder(), "..", "..");
        IEnumerable<string> seen =
            from file in new[] { "content", "src/Engine", "src/Client", "src/Bindings", "src/Tools", "src/Packer" }.SelectMany(folder => Files(Path.Combine(root, folder)))
            from Match use in Use().Matches(File.ReadAllText(file))
            select use.Groups["name"].Value;
        string[] unseen = [.. (
            from assembly in new[] { typeof(Component).Assembly, typeof(global::Client.App.EntryPoint).Assembly, typeof(StageOpener).Assembly }
            from type in assembly.GetTypes()
            where type.IsAssignableTo(typeof(Component)) && !type.IsAbstract && !IsOnlyAName(type)
            select type.Name).Except(seen)];
        Assert.True(!unseen.Except(Unseen).Any(), $"nothing shows {string.Join(", ", unseen.Except(Unseen))}");
        Assert.True(!Unseen.Except(unseen).Any(), $"no longer unseen: {string.Join(", ", Unseen.Except(unseen))}");
    }

    private static bool IsOnlyAName(Type type)
        => type.BaseType == typeof(ScriptComponent) && type.GetTypeInfo().DeclaredMembers.All(member => member is ConstructorInfo);

    private static IEnumerable<string> Files(string folder)
        => Directory.GetFiles(folder, "*.*", SearchOption.AllDirectories).Where(file => Path.GetExtension(file) is ".json" or ".lua" or ".cs");

    private static string Folder([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;

    [GeneratedRegex("""(?:"(?:type|class)": "|(?:Component|Box|Mark)\(\s*"|(?:Add\w*|OverheadTexts)<|typeof\()(?<name>\w+)|\b(?<name>\w+)\.Begin\(""")]
    private static partial Regex Use();
}
