using Client.UI.Models;

namespace Bindings;

[Bind(typeof(EUIModel))]
[Bind(typeof(EUIModel2))]
[Bind(typeof(EUIModelAdapter))]
[Bind(typeof(EUIModelAdapter.Config))]
[Bind(typeof(EUIModelLightSetting))]
public sealed partial class BoundClasses;
