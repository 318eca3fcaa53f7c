using Client.Input;
using Client.UI;
using Client.UI.Controls;
using Client.UI.Events;
using Client.UI.Guides;
using Client.UI.Lists;
using Client.UI.Toolkit;
using Client.UI.Maps;
using Client.UI.Triggers;

namespace Bindings;

// Client interface
[Bind(typeof(AutoSize))]
[Bind(typeof(ButtonEx))]
[Bind(typeof(ButtonScale))]
[Bind(typeof(ClickExtend))]
[Bind(typeof(ObjectClick))]
[Bind(typeof(UIJoystick))]
[Bind(typeof(VirtualJoystick))]
[Bind(typeof(CommonTips))]
[Bind(typeof(CustomDragEventHandler))]
[Bind(typeof(DropdownExt))]
[Bind(typeof(EUIMsgHandler), Only = "UnTouch AddLuaEventHandler AddCustomClickEventHandler")]
[Bind(typeof(GuideToPos))]
[Bind(typeof(GUIMsgHandler), Only = "UnTouch")]
[Bind(typeof(GUIRoot))]
[Bind(typeof(LoopScrollPrefabSource), Only = "InitPool")]
[Bind(typeof(LoopScrollRect))]
[Bind(typeof(LoopVerticalScrollRect))]
[Bind(typeof(LoopHorizontalScrollRect))]
[Bind(typeof(MainMap))]
[Bind(typeof(NotchAdapterManager))]
[Bind(typeof(RouteStreamer))]
[Bind(typeof(ToggleExt))]
[Bind(typeof(ToggleGroupExt))]
[Bind(typeof(GUIRecorder))]
[Bind(typeof(UIBetterGrid))]
[Bind(typeof(UIBoundsAnchor))]
[Bind(typeof(UIGmoCache))]
[Bind(typeof(UIList))]
[Bind(typeof(UIModel))]
[Bind(typeof(UIParticle))]
[Bind(typeof(UIResizedSnap))]
[Bind(typeof(UIScaledSnap))]
[Bind(typeof(UIToggleEx))]
[Bind(typeof(UIUserData))]
[Bind(typeof(VXReturnComponent))]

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
public sealed partial class BoundClasses;
