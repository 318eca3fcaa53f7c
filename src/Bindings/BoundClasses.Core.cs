using Client.Core;
using Client.Data.Mall;
using Client.Data.Tables;
using Client.UI.Motion;
using Client.Worlds.SceneTools;

namespace Bindings;

[Bind(typeof(ByteArray))]
[Bind(typeof(ConfigBinManager), Only = "")]
[Bind(typeof(GameLayers))]
[Bind(typeof(GlideUtils))]
[Bind(typeof(ID_FILTER))]
[Bind(typeof(StringUtil))]
[Bind(typeof(TransformLerp))]
[Bind(typeof(VXMall))]
[Bind(typeof(VXMallCatalog))]
[Bind(typeof(VXMallCatalogItem))]
[Bind(typeof(VXMallItem))]
[Bind(typeof(VXMonoEventBehavor))]
public sealed partial class BoundClasses;
