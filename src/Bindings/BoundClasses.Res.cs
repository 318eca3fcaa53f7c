using Client.Res.Parking;
using Engine.Assets;

namespace Bindings;

[Bind(typeof(FileAsset))]
[Bind(typeof(NestedPrefab))]
[Bind(typeof(PoolObject))]
public sealed partial class BoundClasses;
