using Client.Drama;
using Client.Drama.Events;
using Client.Drama.Paths;
using Client.Drama.Triggers;

namespace Bindings;

[Bind(typeof(CGCameraMove))]
[Bind(typeof(CGLuaDrama), Only = "Stop")]
[Bind(typeof(CGLuaEvent), Only = "")]
[Bind(typeof(CGLuaEventPlayAni), Only = "SetEndTime")]
[Bind(typeof(CGLuaEventPlayOther), Only = "SetEvent")]
[Bind(typeof(CGLuaEventScale), Only = "Scale")]
[Bind(typeof(CGLuaEventScreenTint), Only = "SetUISprite")]
[Bind(typeof(CGLuaEventShake), Only = "Shake")]
[Bind(typeof(CGLuaEventUITween), Only = "SetTweenTransform")]
[Bind(typeof(CPEPlayerPathFollow))]
[Bind(typeof(SceneActionGroup))]
[Bind(typeof(SceneActionMgr))]
[Bind(typeof(SceneActionTrigger))]
[Bind(typeof(WDrama), Only = "identity ReleaseResource")]
[Bind(typeof(WEvent), Only = "Finish GetEventType")]
[Bind(typeof(WEventMove), Only = "mDriver mTarget")]
public sealed partial class BoundClasses;
