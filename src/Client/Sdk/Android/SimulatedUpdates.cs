/*
 * Plays the update service behind the static Java calls that SimulatedApp passes on. A check is
 * answered with one message, and a start runs a timed loop that posts progress and then a final
 * state: 4 at the end, or 5 once the phone's Answer isn't Success. The answers are XML texts
 * posted to one receiver, while Call itself returns null.
 */
namespace Client.Sdk.Android;

/// <summary>Stands for what brings new versions to a phone. Its store always has one, and pretends to download it.</summary>
internal static class SimulatedUpdates
{
    private const string Receiver = "ProgramUpdateDRS";
    /// <summary>
    /// 48 MiB, or 50,331,648; the patch is a quarter of it, 12,582,912.
    /// </summary>
    private const int Size = 48 << 20; // bytes
    private const int Steps = 40;

    public static object? Call(string className, string method, object?[] arguments)
    {
        Log.Info($"[simulated] {className}.{method}({string.Join(", ", arguments)})");
        switch (className, method)
        {
            case ("com.ombry.client.InstallApk", "install"):
                Log.Info($"[simulated] {arguments[0]} would be installed now");
                break;
            case ("com.corvane.rvsdk.api.PBPlatform", "PBCheckNeedUpdate"):
                Messages.Post(Receiver, "OnCheckNeedUpdateInfo", $"""
                    <info><newApkSize>{Size}</newApkSize><newFeature/><patchSize>{Size / 4}</patchSize><status>0</status><updateDownloadUrl/><updateMethod>1</updateMethod></info>
                    """);
                break;
            case ("com.corvane.rvsdk.api.PBPlatform", "PBStartSaveUpdate"):
                // Not awaited, so Call returns before the first progress message. Only a boxed
                // true picks the patch's size.
                _ = Download(arguments[0] is true ? Size / 4 : Size);
                break;
            default:
                throw new JavaException($"there is no simulated {className}.{method}");
        }
        return null;
    }

    private static async Task Download(int size)
    {
        for (int step = 1; step <= Steps; step++)
        {
            await Task.Delay(100);
            // Asked anew at each step, so changing Answer breaks off a running download.
            if (SimulatedPhone.Answer != PhoneAnswer.Success)
            {
                Messages.Post(Receiver, "OnDownloadAppStateChanged", $"<info><state>5</state><errorCode>-1</errorCode><errorMsg>simulated {SimulatedPhone.Answer}</errorMsg></info>");
                return;
            }
            // Step 10 of 40 at full size gives 12,582,912. The product peaks at 2,013,265,920,
            // close to the limit of an int, so the long leaves room for a larger Size.
            Messages.Post(Receiver, "OnDownloadAppProgressChanged", $"""
                <info><receiveDataLen>{(long)size * step / Steps}</receiveDataLen><totalDataLen>{size}</totalDataLen></info>
                """);
        }
        Messages.Post(Receiver, "OnDownloadAppStateChanged", "<info><state>4</state><errorCode>0</errorCode><errorMsg/></info>");
    }
}
