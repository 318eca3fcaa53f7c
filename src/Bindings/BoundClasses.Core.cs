using Client.Core;
using Client.Core.Glide;
using Client.Core.Mall;
using Client.Core.SceneTools;
using Client.Core.Tables;

namespace Bindings;

[Bind(typeof(ByteArray))]
[Bind(typeof(ConfigBinManager), Only = "")]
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
