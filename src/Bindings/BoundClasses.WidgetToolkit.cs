using Engine.WKit.Events;
using Engine.WKit.Panels;
using Engine.WKit.Widgets;

namespace Bindings;

// Panels
[Bind(typeof(WKRoot))]
[Bind(typeof(WKPanel))]

// Widgets
[Bind(typeof(AtlasSprite))]
[Bind(typeof(BitmapFont))]
[Bind(typeof(BitmapGlyph))]
[Bind(typeof(WKAnchor))]
[Bind(typeof(WKAtlas))]
[Bind(typeof(WKBasicSprite))]
[Bind(typeof(WKFont))]
[Bind(typeof(WKLabel))]
[Bind(typeof(WKRect))]
[Bind(typeof(WKSprite))]
[Bind(typeof(WKSprite2D))]
[Bind(typeof(WKTexture))]
[Bind(typeof(WKWidget))]

// Pointer
[Bind(typeof(WKEventCamera))]
[Bind(typeof(WKListener))]
public sealed partial class BoundClasses;
