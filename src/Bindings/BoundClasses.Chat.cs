using Client.Chat.Markup;
using Client.Chat.Voice;
using Client.Chat;

namespace Bindings;

[Bind(typeof(VoxmChat))]
[Bind(typeof(VXChatUtility))]
public sealed partial class BoundClasses;
