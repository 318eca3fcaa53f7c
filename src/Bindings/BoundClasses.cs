using Client.App;
using Client.Cameras;
using Client.Chat;
using Client.Core;
using Client.Core.Glide;
using Client.Core.Mall;
using Client.Core.SceneTools;
using Client.Core.Tables;
using Client.Lua;
using Client.Net;
using Client.Res;
using Client.Sdk;
using Client.Tools;
using Client.UI;
using Client.UI.Controls;
using Client.UI.Events;
using Client.UI.Lists;
using Client.UI.Triggers;
using Client.Update;
using Client.Worlds;
using Engine.Animation;
using Engine.Assets;
using Engine.Audio;
using Engine.Collisions;
using Engine.Device;
using Engine.Input;
using Engine.Movies;
using Engine.Particles;
using Engine.Rendering;
using Engine.Rendering.Effects;
using Engine.Tweens;
using Engine.UI;
using Engine.UI.Controls;
using Engine.UI.Events;
using Engine.UI.Fonts;
using Engine.UI.Layout;
using Engine.WKit;

namespace Bindings;

/// <summary>The table of all classes that scripts see. A line binds a class with all its public members.</summary>
/// <remarks>
/// Scripts use the C# names. Enumerations that bound members use come along by themselves. A member that needs more than
/// the usual conversions is written by hand: a public <c>static int Name(nint L)</c> in <c>Wrappers/{Class}Wrap.cs</c>.
/// </remarks>

// Scene
[Bind(typeof(EngineObject))]
[Bind(typeof(GameObject), Wrapper = "SceneObjectWrap")]
[Bind(typeof(Component))]
[Bind(typeof(Behaviour))]
[Bind(typeof(ScriptComponent))]
[Bind(typeof(Transform))]
[Bind(typeof(Clock))]
[Bind(typeof(Layers))]
[Bind(typeof(World), Only = "Current Quit")]

// Values
[Bind(typeof(Quaternion))]
[Bind(typeof(Matrix4x4))]
[Bind(typeof(Rotations))]
[Bind(typeof(Color))]
[Bind(typeof(Color32))]
[Bind(typeof(Ray))]
[Bind(typeof(Bounds))]
[Bind(typeof(AnimationCurve))]
[Bind(typeof(CurveKey))]
[Bind(typeof(Scalar))]

// Rendering
[Bind(typeof(Camera))]
[Bind(typeof(CameraSky))]
[Bind(typeof(GaussianBlur))]
[Bind(typeof(Bloom))]
[Bind(typeof(Light))]
[Bind(typeof(Projector))]
[Bind(typeof(Renderer))]
[Bind(typeof(MeshRenderer))]
[Bind(typeof(SkinnedMeshRenderer))]
[Bind(typeof(SpriteRenderer))]
[Bind(typeof(MeshFilter))]
[Bind(typeof(LodGroup))]
[Bind(typeof(Terrain))]
[Bind(typeof(ReflectionProbe))]
[Bind(typeof(LensFlareLayer))]
[Bind(typeof(Texture))]
[Bind(typeof(Texture2D))]
[Bind(typeof(RenderTexture))]
[Bind(typeof(Sprite))]
[Bind(typeof(Shader))]
[Bind(typeof(Material))]
[Bind(typeof(Mesh))]
[Bind(typeof(Graphics))]
[Bind(typeof(Gizmos))]
[Bind(typeof(LightmapSettings))]
[Bind(typeof(Lightmap))]
[Bind(typeof(Quality))]
[Bind(typeof(RenderSettings))]

// Animation and tweens
[Bind(typeof(AnimationClip))]
[Bind(typeof(AnimationController))]
[Bind(typeof(AnimationData))]
[Bind(typeof(Animator))]
[Bind(typeof(ClipPlayer))]
[Bind(typeof(ClipState))]
[Bind(typeof(RagdollManager))]
[Bind(typeof(Tween))]
[Bind(typeof(TweenAnimation))]
[Bind(typeof(TweenSetting))]
[Bind(typeof(TweenSequence))]

// Physics
[Bind(typeof(Physics))]
[Bind(typeof(RayHit))]
[Bind(typeof(Collider))]
[Bind(typeof(BoxCollider))]
[Bind(typeof(CapsuleCollider))]
[Bind(typeof(SphereCollider))]
[Bind(typeof(MeshCollider))]
[Bind(typeof(TerrainCollider))]
[Bind(typeof(RigidBody))]
[Bind(typeof(CharacterMover))]
[Bind(typeof(PhysicsMaterial))]
[Bind(typeof(BodyJoint))]

// Effects
[Bind(typeof(ParticleSystem))]
[Bind(typeof(ParticleRenderer))]
[Bind(typeof(TrailRenderer))]
[Bind(typeof(LineRenderer))]

// Sound
[Bind(typeof(AudioClip))]
[Bind(typeof(AudioListener))]
[Bind(typeof(AudioSource))]

// Movies
[Bind(typeof(MediaPlayer))]
[Bind(typeof(MoviePlayer))]

// Device and input
[Bind(typeof(Screen))]
[Bind(typeof(DeviceInfo))]
[Bind(typeof(GraphicsInfo))]
[Bind(typeof(InputEvent))]
[Bind(typeof(UserInput))]
[Bind(typeof(Touch))]

// User interface
[Bind(typeof(RectTransform))]
[Bind(typeof(UIComponent))]
[Bind(typeof(Canvas))]
[Bind(typeof(CanvasRenderer))]
[Bind(typeof(CanvasGroup))]
[Bind(typeof(CanvasScaler))]
[Bind(typeof(Graphic))]
[Bind(typeof(MaskableGraphic))]
[Bind(typeof(Image))]
[Bind(typeof(RawImage))]
[Bind(typeof(Text))]
[Bind(typeof(Font))]
[Bind(typeof(MeshEffect))]
[Bind(typeof(Outline))]
[Bind(typeof(Shadow))]
[Bind(typeof(Mask))]
[Bind(typeof(RectMask2D))]

// Controls
[Bind(typeof(Selectable))]
[Bind(typeof(StateColors))]
[Bind(typeof(StateSprites))]
[Bind(typeof(Navigation))]
[Bind(typeof(Button))]
[Bind(typeof(Dropdown))]
[Bind(typeof(DropdownOption))]
[Bind(typeof(InputField))]
[Bind(typeof(ScrollRect))]
[Bind(typeof(Scrollbar))]
[Bind(typeof(SlideControl))]
[Bind(typeof(Slider))]
[Bind(typeof(Toggle))]
[Bind(typeof(ToggleGroup))]

// Layout
[Bind(typeof(AspectRatioFitter))]
[Bind(typeof(ContentSizeFitter))]
[Bind(typeof(LayoutGroup))]
[Bind(typeof(GridLayoutGroup))]
[Bind(typeof(HorizontalOrVerticalLayoutGroup))]
[Bind(typeof(HorizontalLayoutGroup))]
[Bind(typeof(VerticalLayoutGroup))]
[Bind(typeof(LayoutElement))]
[Bind(typeof(Padding))]

// Widget toolkit
[Bind(typeof(WKPanel))]

// Events
[Bind(typeof(UIEventBase))]
[Bind(typeof(UIEvent))]
[Bind(typeof(EventSystem))]
[Bind(typeof(InputModule))]
[Bind(typeof(StandaloneInputModule))]
[Bind(typeof(TouchInputModule))]
[Bind(typeof(Raycaster))]
[Bind(typeof(GraphicRaycaster))]
[Bind(typeof(PhysicsRaycaster))]
[Bind(typeof(BaseEventData))]
[Bind(typeof(PointerEventData))]
[Bind(typeof(AxisEventData))]
[Bind(typeof(RaycastResult))]

// Core
[Bind(typeof(ByteArray))]
[Bind(typeof(ConfigBinManager), Only = "")]
[Bind(typeof(GlideUtils))]
[Bind(typeof(ID_FILTER))]
[Bind(typeof(SceneQtreeeUserData))]
[Bind(typeof(StringUtil))]
[Bind(typeof(TransformLerp))]
[Bind(typeof(VXMall))]
[Bind(typeof(VXMallCatalog))]
[Bind(typeof(VXMallCatalogItem))]
[Bind(typeof(VXMallItem))]
[Bind(typeof(VXMonoEventBehavor))]

// Resources
[Bind(typeof(FileAsset))]
[Bind(typeof(NestedPrefab))]
[Bind(typeof(PoolObject))]

// Client interface
[Bind(typeof(AutoSize))]
[Bind(typeof(ButtonEx))]
[Bind(typeof(ButtonScale))]
[Bind(typeof(CommonTips))]
[Bind(typeof(CustomDragEventHandler))]
[Bind(typeof(DropdownExt))]
[Bind(typeof(EUIMsgHandler), Only = "UnTouch AddLuaEventHandler AddCustomClickEventHandler")]
[Bind(typeof(LoopScrollPrefabSource), Only = "InitPool")]
[Bind(typeof(LoopScrollRect))]
[Bind(typeof(LoopVerticalScrollRect))]
[Bind(typeof(LoopHorizontalScrollRect))]
[Bind(typeof(ToggleExt))]
[Bind(typeof(ToggleGroupExt))]
[Bind(typeof(UIUserData))]

// Event triggers
[Bind(typeof(BeginDragTrigger), Only = "onTrigger")]
[Bind(typeof(CancelTrigger), Only = "onTrigger")]
[Bind(typeof(DeselectTrigger), Only = "onTrigger")]
[Bind(typeof(DragTrigger), Only = "onTrigger")]
[Bind(typeof(DropTrigger), Only = "onTrigger")]
[Bind(typeof(EndDragTrigger), Only = "onTrigger")]
[Bind(typeof(InitializePotentialDragTrigger), Only = "onTrigger")]
[Bind(typeof(MoveTrigger), Only = "onTrigger")]
[Bind(typeof(PointerClickTrigger), Only = "onTrigger")]
[Bind(typeof(PointerDownTrigger), Only = "onTrigger")]
[Bind(typeof(PointerEnterTrigger), Only = "onTrigger")]
[Bind(typeof(PointerExitTrigger), Only = "onTrigger")]
[Bind(typeof(PointerUpTrigger), Only = "onTrigger")]
[Bind(typeof(ScrollTrigger), Only = "onTrigger")]
[Bind(typeof(SelectTrigger), Only = "onTrigger")]
[Bind(typeof(SubmitTrigger), Only = "onTrigger")]
[Bind(typeof(UpdateSelectedTrigger), Only = "onTrigger")]

// Network
[Bind(typeof(BinaryReader), Only = """
    ReadBoolean ReadByte ReadDouble ReadInt16 ReadInt32 ReadSByte ReadSingle ReadUInt16 ReadUInt32 ReadInt64 ReadUInt64
    """)]
[Bind(typeof(BinaryWriter), Only = "Flush")]
[Bind(typeof(Octets), Only = "getBytes buffer getStringUnicode setStringUnicode")]
[Bind(typeof(OctetsStream), Only = """
    wrap marshal_byte marshal_sbyte marshal_boolean marshal_short marshal_ushort marshal_int marshal_uint marshal_long
    marshal_ulong marshal_float marshal_double marshal_Octets compact_uint32 compact_sint32 unmarshal_byte unmarshal_sbyte
    unmarshal_boolean unmarshal_short unmarshal_ushort unmarshal_int unmarshal_uint unmarshal_long unmarshal_ulong
    unmarshal_float unmarshal_double unmarshal_Octets uncompact_uint32 uncompact_sint32
    """)]
[Bind(typeof(TaskInterface))]
[Bind(typeof(VXGameSession), Only = "ConnectToServer Close OnPrtc_Challenge OnPrtc_KeyExchange SetPing SetPong")]

// App and SDK
[Bind(typeof(HWInfoCfgData))]
[Bind(typeof(Performance))]
[Bind(typeof(ShowQuitTips))]
[Bind(typeof(Autorel))]
[Bind(typeof(KiroCallbackObj))]
[Bind(typeof(KiroSDKCallback))]
[Bind(typeof(NVTAnalytics))]
[Bind(typeof(OZSDKCallback))]
[Bind(typeof(OZSDKCallbackObj))]
[Bind(typeof(RQCallbackObj))]
[Bind(typeof(RQSDKCallback))]
[Bind(typeof(SDKProxy))]
[Bind(typeof(SdkCallbackEvent), Name = "EU8SDKCallbackEvent")]
[Bind(typeof(StreamingAssetHelper))]
[Bind(typeof(SysInfo))]
[Bind(typeof(SystemInfoBridge))]
[Bind(typeof(UploadPhoto))]
[Bind(typeof(VoxmChat))]
[Bind(typeof(ZephCallbackObj))]
[Bind(typeof(ZephSDKCallback))]

// Cameras and interface roots
[Bind(typeof(ClickExtend))]
[Bind(typeof(GUIRoot))]
[Bind(typeof(CameraAdapter))]
[Bind(typeof(MainCamera))]
[Bind(typeof(MainCameraController))]
[Bind(typeof(MainCameraTouchCtl))]
[Bind(typeof(VXDebug))]

public sealed partial class BoundClasses : LuaClassSource
{
    /// <summary>Tells the registrar of these classes. Must precede the Lua state.</summary>
    public static void Install() => LuaClassRegistrar.Use(new BoundClasses());
}
