using Engine.UI;
using Engine.UI.Canvases;
using Engine.UI.Controls;
using Engine.UI.Elements;
using Engine.UI.Events;
using Engine.UI.Fonts;
using Engine.UI.Layout;

namespace Bindings;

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
[Bind(typeof(CharacterInfo))]
[Bind(typeof(MeshEffect))]
[Bind(typeof(FlippableGraphic))]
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
[Bind(typeof(ScrollSnap))]
[Bind(typeof(HorizontalScrollSnap))]
[Bind(typeof(VerticalScrollSnap))]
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
public sealed partial class BoundClasses;
