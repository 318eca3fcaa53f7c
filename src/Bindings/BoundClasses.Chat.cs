using Client.Chat.Markup;
using Client.Chat.Voice;
using Client.Chat;

namespace Bindings;

[Bind(typeof(AudioCode), Only = "opus_Compress_PCM")]
[Bind(typeof(SpeechChat))]
[Bind(typeof(VoxmChat))]
[Bind(typeof(VXChatUtility))]
public sealed partial class BoundClasses;
