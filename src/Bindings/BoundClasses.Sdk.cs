using Client.Sdk;
using Client.Sdk.Aggregator;
using Client.Sdk.Analytics;
using Client.Sdk.Callbacks;

namespace Bindings;

[Bind(typeof(AppLogSDKProxy))]
[Bind(typeof(BrakkaSDKCallback))]
[Bind(typeof(DunmorSDKCallback))]
[Bind(typeof(EskarSDKCallback))]
[Bind(typeof(KiroCallbackObj))]
[Bind(typeof(KiroSDKCallback))]
[Bind(typeof(KoreaSDKCallback))]
[Bind(typeof(Morlane2SDKCallback))]
[Bind(typeof(MorlaneSDKCallback))]
[Bind(typeof(NVTAnalytics))]
[Bind(typeof(OZSDKCallback))]
[Bind(typeof(OZSDKCallbackObj))]
[Bind(typeof(RQCallbackObj))]
[Bind(typeof(RQSDKCallback))]
[Bind(typeof(SDKProxy))]
[Bind(typeof(SdkCallbackEvent), Name = "EU8SDKCallbackEvent")]
[Bind(typeof(SdkNativeListener))]
[Bind(typeof(SolvigSDKCallback))]
[Bind(typeof(SysInfo))]
[Bind(typeof(SystemInfoBridge))]
[Bind(typeof(Tavren2SDKCallback))]
[Bind(typeof(TavrenSDKCallback), Only = "InitCallback RegisterSDKCallback OnInitSuc OnLoginSuc OnPaiySuc OnLogout")]
[Bind(typeof(U8LoginResult))]
[Bind(typeof(U8SDKCallback))]
[Bind(typeof(UploadPhoto), Only = """
    is_debug SetUploadAttr OpenAndroidCamera OpenAndroidPhotoDir OnUploadPhoto OnUploadPhotoOnIOS DownLoadPhoto SetApkUrl OpenApkUrl
    """)]
[Bind(typeof(VistorSDKCallback))]
[Bind(typeof(ZephCallbackObj))]
[Bind(typeof(ZephSDKCallback))]
public sealed partial class BoundClasses;
