namespace Client.Sdk.Android;

/// <summary>The store on the player's phone, whose SDK lies in the application around the game.</summary>
internal sealed class PhoneStore : IStoreUpdate
{
    private const string Platform = "com.corvane.rvsdk.api.PBPlatform";

    public void PBCheckNeedUpdate() => AndroidPlayer.App.CallStatic(Platform, nameof(PBCheckNeedUpdate));

    public void PBStartSaveUpdate(bool saves) => AndroidPlayer.App.CallStatic(Platform, nameof(PBStartSaveUpdate), saves);
}
