namespace Client.Sdk.Callbacks;

/// <summary>An event receiver that a part of the program can hear besides the scripts.</summary>
public abstract class SharedEventReceiver<TSelf> : EventReceiver<TSelf> where TSelf : SharedEventReceiver<TSelf>, INamedReceiver
{
    private SdkNativeListener? _listener;

    public virtual void OnPaiySuc(string payload) => Report(SdkCallbackEvent.PaiySuc, payload);

    public void RegisterSDKCallbackNative(SdkNativeListener? listener) => _listener = listener;

    protected override void Forward(SdkCallbackEvent sdkEvent, string payload)
    {
        base.Forward(sdkEvent, payload);
        _listener?.OnSdkEvent((int)sdkEvent, payload);
    }
}
