/*
 * Reports channel 9's payments as event 2; it overrides the inherited OnPaiySuc just to hand
 * Report the extra text "OnPaySuc", which the base version leaves out.
 */
namespace Client.Sdk.Callbacks;

/// <summary>Receives what the SDK of channel 9 reports.</summary>
[ForScripts(Without = nameof(RegisterSDKCallbackNative))]
public sealed class TavrenSDKCallback : SharedEventReceiver<TavrenSDKCallback>, INamedReceiver
{
    static ReceiverNames INamedReceiver.Names { get; } = new("(tavrensdk_callback)", "TavrenLuaCallback");

    public override void OnPaiySuc(string payload) => Report(SdkCallbackEvent.PaiySuc, payload, "OnPaySuc");
}
