/*
 * Extends the common store behaviour with promotions, web pages, message state and role sessions,
 * each handed to the activity by method name. Most of these throw in IRQSDK unless overridden, so
 * removing an override turns the call into an exception.
 */
using Client.Sdk.Android;
using Client.Sdk.Callbacks;
using Client.Settings;

namespace Client.Sdk.Channels;

/// <summary>Channel 8.</summary>
[Channel<KoreaSDKCallback>(SdkProxyChannel.Korea)]
public sealed class KoreaSdk() : StoreSdk("pay", KoreaSDKCallback.InitCallback)
{
    public override void ShowUserCenter(string text) => Activity.CallActivity("showUserCenter", text);

    /// <summary>
    /// Sends the first field alone: ["a", "b"] shares "a", and an empty array throws
    /// ArgumentException.
    /// </summary>
    public override void Share(string[] fields) => Activity.CallActivity("share", First(fields));

    /// <summary>This channel leaves the exit to the game.</summary>
    public override bool Exit() => false;

    public override void CheckPromoPurchase(string text) => Activity.CallActivity("checkPromoPurchase", text);

    public override void ConsumePromoPurchase(string text) => Activity.CallActivity("consumePromoPurchase", text);

    public override void OpenWebPage(string url) => Activity.CallActivity("openWebPage", url);

    public override void GetMessageReadState() => Activity.CallActivity("getMessageReadState");

    public override void RoleLogin(string text) => Activity.CallActivity("roleLogin", text);

    /// <summary>
    /// Takes no role, unlike RoleLogin, which passes its text on.
    /// </summary>
    public override void RoleLogout() => Activity.CallActivity("roleLogout");

    /// <remarks>The SDK spells it so.</remarks>
    public override void OpenCafeHome(string text) => Activity.CallActivity("openCafaHome", text);
}
