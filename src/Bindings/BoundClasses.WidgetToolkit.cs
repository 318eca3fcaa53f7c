using Engine.WKit.Events;
using Engine.WKit.Panels;
using Engine.WKit.Widgets;

namespace Bindings;

// Panels
[Bind(typeof(WKRoot))]
[Bind(typeof(WKPanel))]

// Widgets
[Bind(typeof(AtlasSprite))]
[Bind(typeof(WKAnchor))]
[Bind(typeof(WKAtlas))]
[Bind(typeof(WKBasicSprite))]
[Bind(typeof(WKLabel))]
[Bind(typeof(WKRect))]
[Bind(typeof(WKSprite))]
[Bind(typeof(WKSprite2D))]
[Bind(typeof(WKTexture))]
[Bind(typeof(WKWidget))]

// Pointer
[Bind(typeof(WKEventCamera))]
public sealed partial class BoundClasses;
