using Engine.Assets;
using Engine.Device;
using Engine.Input;

namespace Bindings;

[Bind(typeof(Preferences))]
[Bind(typeof(Screen))]
[Bind(typeof(DeviceInfo))]
[Bind(typeof(GraphicsInfo))]
[Bind(typeof(InputEvent))]
[Bind(typeof(UserInput))]
[Bind(typeof(KeyStroke))]
[Bind(typeof(Gyroscope))]
[Bind(typeof(AccelerationSample))]
[Bind(typeof(Touch))]
public sealed partial class BoundClasses;
