namespace Engine.WKit;

// Components that content and scripts may name, find and add. Nothing asks anything more of them.

public sealed class WKAnchor : ScriptComponent;

public sealed class WKStretch : ScriptComponent;

public sealed class WKToggledComponents : ScriptComponent;

public sealed class WKToggledObjects : ScriptComponent;

public sealed class WKButtonOffset : ScriptComponent;

public sealed class WKButtonRotation : ScriptComponent;

public sealed class WKButtonScale : ScriptComponent;

public sealed class WKButtonMessage : ScriptComponent;

public sealed class WKButtonActivate : ScriptComponent;

public sealed class WKImageButton : ScriptComponent;

public sealed class WKKeyBinding : ScriptComponent;

public sealed class WKCenterOnChild : ScriptComponent;

public sealed class WKCenterOnClick : ScriptComponent;

public sealed class WKDragItem : ScriptComponent;

public sealed class WKDropContainer : ScriptComponent;

public sealed class WKDropSurface : ScriptComponent;

public sealed class WKDropRoot : ScriptComponent;

public sealed class WKDragObject : ScriptComponent;

public sealed class WKDragScrollView : ScriptComponent;

public sealed class WKDragCamera : ScriptComponent;

public sealed class WKDraggableCamera : ScriptComponent;

public sealed class WKPlayAnimation : ScriptComponent;

public sealed class WKPlaySound : ScriptComponent;

public sealed class WKSpriteAnimation : ScriptComponent;

public sealed class WKSprite2DAnimation : ScriptComponent;

public sealed class WKTextList : ScriptComponent;

public sealed class WKTooltip : ScriptComponent;

public sealed class WKViewport : ScriptComponent;

public sealed class WKOrthographicCamera : ScriptComponent;

public sealed class WKSnapshotPoint : ScriptComponent;

public sealed class WKSoundVolume : ScriptComponent;

public sealed class WKPropertyBinding : ScriptComponent;

public sealed class WKRealTimeClock : ScriptComponent;

public sealed class WKActiveAnimation : ScriptComponent;

public sealed class WKAnimatedAlpha : ScriptComponent;

public sealed class WKAnimatedColor : ScriptComponent;

public sealed class UIFollowTarget : ScriptComponent;
