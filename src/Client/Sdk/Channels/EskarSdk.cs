/*
 * Adds two operations to the common store behaviour; payments go to the activity's "paiy" method
 * with the first order field alone.
 */
using Client.Sdk.Android;
using Client.Sdk.Callbacks;
using Client.Settings;

namespace Client.Sdk.Channels;

/// <summary>Channel 11.</summary>
[Channel<EskarSDKCallback>(SdkProxyChannel.Eskar)]
public sealed class EskarSdk() : StoreSdk("paiy", EskarSDKCallback.InitCallback)
{
    /// <summary>
    /// A null answer becomes "", the same as the default for channels without this operation.
    /// </summary>
    public override string SDKChannel() => Activity.CallActivity<string>("SDKChannel") ?? "";

    public override void AgreementView() => Activity.CallActivity("AgreementView");
}
