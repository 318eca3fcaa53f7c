namespace Client.Sdk;

/// <summary>Stands in for the store on machines without one: there is never anything newer.</summary>
internal sealed class NoStore : IStoreUpdate
{
    private const string Receiver = "ProgramUpdateDRS";

    public void PBCheckNeedUpdate() => Messages.Post(
        Receiver,
        "OnCheckNeedUpdateInfo",
        "<info><newApkSize>0</newApkSize><newFeature/><patchSize>0</patchSize><status>0</status><updateDownloadUrl/><updateMethod>0</updateMethod></info>");

    public void PBStartSaveUpdate(bool saves) => Messages.Post(
        Receiver, "OnDownloadAppStateChanged", "<info><state>5</state><errorCode>-1</errorCode><errorMsg>there is no store on this device</errorMsg></info>");
}
