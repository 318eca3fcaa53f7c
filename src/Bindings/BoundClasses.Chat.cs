using Client.Chat;
using Client.Chat.Markup;

namespace Bindings;

[Bind(typeof(VoxmChat))]
[Bind(typeof(VXChatUtility))]
public sealed partial class BoundClasses;
