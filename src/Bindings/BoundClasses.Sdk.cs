using Client.Sdk;
using Client.Sdk.Channels;

namespace Bindings;

[Bind(typeof(KiroCallbackObj))]
[Bind(typeof(KiroSDKCallback))]
[Bind(typeof(NVTAnalytics))]
[Bind(typeof(OZSDKCallback))]
[Bind(typeof(OZSDKCallbackObj))]
[Bind(typeof(RQCallbackObj))]
[Bind(typeof(RQSDKCallback))]
[Bind(typeof(SDKProxy))]
[Bind(typeof(SdkCallbackEvent), Name = "EU8SDKCallbackEvent")]
[Bind(typeof(UploadPhoto))]
[Bind(typeof(ZephCallbackObj))]
[Bind(typeof(ZephSDKCallback))]
public sealed partial class BoundClasses;
