/*
 * Declares empty component types, each a sealed class that derives straight from ScriptComponent
 * and has no fields, methods or overrides of its own. An object that carries one gains only its
 * type, by which a search can tell it from others; names that speak of dragging, sound or
 * animation bring no such behaviour with them. The types share no state and don't refer to each
 * other, so their order here doesn't matter. State or an override given to one of them would take
 * effect on every object that carries it.
 */
namespace Engine.WKit;

// Components that content and scripts may name, find and add. Nothing asks anything more of them.

[ForScripts]
public sealed class WKAnchor : ScriptComponent;

[ForScripts]
public sealed class WKStretch : ScriptComponent;

[ForScripts]
public sealed class WKToggledComponents : ScriptComponent;

[ForScripts]
public sealed class WKToggledObjects : ScriptComponent;

[ForScripts]
public sealed class WKButtonOffset : ScriptComponent;

[ForScripts]
public sealed class WKButtonRotation : ScriptComponent;

[ForScripts]
public sealed class WKButtonScale : ScriptComponent;

[ForScripts]
public sealed class WKButtonMessage : ScriptComponent;

[ForScripts]
public sealed class WKButtonActivate : ScriptComponent;

[ForScripts]
public sealed class WKImageButton : ScriptComponent;

[ForScripts]
public sealed class WKKeyBinding : ScriptComponent;

[ForScripts]
public sealed class WKCenterOnChild : ScriptComponent;

[ForScripts]
public sealed class WKCenterOnClick : ScriptComponent;

[ForScripts]
public sealed class WKDragItem : ScriptComponent;

[ForScripts]
public sealed class WKDropContainer : ScriptComponent;

[ForScripts]
public sealed class WKDropSurface : ScriptComponent;

[ForScripts]
public sealed class WKDropRoot : ScriptComponent;

[ForScripts]
public sealed class WKDragObject : ScriptComponent;

[ForScripts]
public sealed class WKDragScrollView : ScriptComponent;

[ForScripts]
public sealed class WKDragCamera : ScriptComponent;

/// <summary>
/// A type apart from WKDragCamera: neither derives from the other, so a search for one doesn't find
/// the other.
/// </summary>
[ForScripts]
public sealed class WKDraggableCamera : ScriptComponent;

[ForScripts]
public sealed class WKPlayAnimation : ScriptComponent;

[ForScripts]
public sealed class WKPlaySound : ScriptComponent;

[ForScripts]
public sealed class WKSpriteAnimation : ScriptComponent;

[ForScripts]
public sealed class WKSprite2DAnimation : ScriptComponent;

[ForScripts]
public sealed class WKTextList : ScriptComponent;

[ForScripts]
public sealed class WKTooltip : ScriptComponent;

[ForScripts]
public sealed class WKViewport : ScriptComponent;

[ForScripts]
public sealed class WKOrthographicCamera : ScriptComponent;

[ForScripts]
public sealed class WKSnapshotPoint : ScriptComponent;

[ForScripts]
public sealed class WKSoundVolume : ScriptComponent;

[ForScripts]
public sealed class WKPropertyBinding : ScriptComponent;

[ForScripts]
public sealed class WKRealTimeClock : ScriptComponent;

[ForScripts]
public sealed class WKActiveAnimation : ScriptComponent;

[ForScripts]
public sealed class WKAnimatedAlpha : ScriptComponent;

[ForScripts]
public sealed class WKAnimatedColor : ScriptComponent;

/// <summary>
/// Has no WK prefix, unlike the others here; whoever looks it up by name needs this exact spelling.
/// </summary>
[ForScripts]
public sealed class UIFollowTarget : ScriptComponent;
