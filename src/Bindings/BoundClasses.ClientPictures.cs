using Client.UI;
using Client.UI.Lists;
using Client.UI.Pictures;

namespace Bindings;

[Bind(typeof(AtlasImage))]
[Bind(typeof(Empty4Raycast))]
[Bind(typeof(GrayImage))]
[Bind(typeof(GuaGuaLe))]
[Bind(typeof(LinearLayoutGroup))]
[Bind(typeof(SelectImage))]
[Bind(typeof(SpriteAsset))]
[Bind(typeof(SpriteInfo))]
[Bind(typeof(SubPanel), Only = "Clear")]
public sealed partial class BoundClasses;
