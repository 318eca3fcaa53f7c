using Engine;

namespace Bindings;

[Bind(typeof(EngineObject))]
[Bind(typeof(GameObject), Wrapper = "SceneObjectWrap")]
[Bind(typeof(Component))]
[Bind(typeof(Behaviour))]
[Bind(typeof(ScriptComponent))]
[Bind(typeof(Transform))]
[Bind(typeof(Clock))]
[Bind(typeof(Layers))]
[Bind(typeof(World), Only = "Current Quit")]
[Bind(typeof(AnalyticsObject))]
[Bind(typeof(ColorGrading))]
[Bind(typeof(DepthOfField))]
[Bind(typeof(EffectLayer))]
[Bind(typeof(EffectVolume))]
[Bind(typeof(FastBloom))]
[Bind(typeof(FastBlur))]
[Bind(typeof(FigureGraphic))]
[Bind(typeof(ObjectTween))]
[Bind(typeof(TimelineDirector))]
public sealed partial class BoundClasses;
