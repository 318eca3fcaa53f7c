using Client.Chat;

namespace Bindings;

[Bind(typeof(VoxmChat))]
public sealed partial class BoundClasses;
