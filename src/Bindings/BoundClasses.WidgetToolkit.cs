using Engine.WKit;
using Engine.WKit.Controls;
using Engine.WKit.Events;
using Engine.WKit.Html;
using Engine.WKit.Panels;
using Engine.WKit.Widgets;

namespace Bindings;

[Bind(typeof(WKTools))]

// Panels
[Bind(typeof(WKRoot))]
[Bind(typeof(WKPanel))]

// Widgets
[Bind(typeof(AtlasSprite))]
[Bind(typeof(BitmapFont))]
[Bind(typeof(BitmapGlyph))]
[Bind(typeof(SideAnchor))]
[Bind(typeof(UINoBounds))]
[Bind(typeof(WKAtlas))]
[Bind(typeof(WKBasicSprite))]
[Bind(typeof(WKFont))]
[Bind(typeof(WKLabel))]
[Bind(typeof(WKRect))]
[Bind(typeof(WKSprite))]
[Bind(typeof(WKSprite2D))]
[Bind(typeof(WKTexture))]
[Bind(typeof(WKWidget))]

// Controls
[Bind(typeof(WKButton))]
[Bind(typeof(WKButtonColor))]
[Bind(typeof(WKInput))]
[Bind(typeof(WKPopupList))]
[Bind(typeof(WKProgressBar))]
[Bind(typeof(WKScrollBar))]
[Bind(typeof(WKScrollView))]
[Bind(typeof(WKSlider))]
[Bind(typeof(WKSpringPanel))]
[Bind(typeof(WKSpringPosition))]
[Bind(typeof(WKToggle))]

// Texts with links
[Bind(typeof(UIButtonColorExt))]
[Bind(typeof(WKHtmlLabel))]

// Pointer
[Bind(typeof(WKEventCamera))]
[Bind(typeof(WKListener))]
public sealed partial class BoundClasses;
