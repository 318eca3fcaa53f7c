namespace Client.Sdk.Callbacks;

/// <summary>A part of the program that hears a channel's SDK besides the scripts.</summary>
[ForScripts]
public interface SdkNativeListener
{
    /// <param name="sdkEvent">See <see cref="SdkCallbackEvent"/>.</param>
    /// <param name="payload">What the SDK reports.</param>
    void OnSdkEvent(int sdkEvent, string payload);
}
