using Client.App;
using Client.Diagnostics;
using Client.Sdk;
using Client.Settings;

namespace Bindings;

[Bind(typeof(HWInfoCfgData))]
[Bind(typeof(Performance))]
[Bind(typeof(ShowQuitTips))]
[Bind(typeof(Autorel))]
[Bind(typeof(MyComponent))]
[Bind(typeof(StreamingAssetHelper))]
[Bind(typeof(VXDebug))]
public sealed partial class BoundClasses;
