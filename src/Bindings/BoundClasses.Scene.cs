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
public sealed partial class BoundClasses;
