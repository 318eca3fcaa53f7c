using Client.Update.Downloads;
using Client.Update.Packs;

namespace Bindings;

[Bind(typeof(DownloadTaskInfo), Only = "md5 url localPath status")]
[Bind(typeof(DownLoadVideos))]
[Bind(typeof(ExpansionPackInfo), Only = "id name url md5")]
[Bind(typeof(ExpansionPackManager))]
public sealed partial class BoundClasses;
