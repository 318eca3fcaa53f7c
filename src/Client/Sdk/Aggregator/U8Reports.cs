using Client.Core;
using Client.Sdk.Callbacks;

namespace Client.Sdk.Aggregator;

/// <summary>Reads what the aggregator's SDK reports.</summary>
internal static class U8Reports
{
    /// <returns>None when the text is no JSON object.</returns>
    /// <exception cref="FormatException">A member that must be true or false is neither.</exception>
    public static U8LoginResult? ReadLogin(string report)
    {
        if (SdkReport.Read(report) is not { } members)
            return null;
        members.Remove(nameof(U8LoginResult.isTemp)); // channels write it in their own ways; "addictioninfo" tells it
        U8LoginResult result = SdkReport.Make<U8LoginResult>(members);
        (result.oaid, result.imei, result.idfa) = (result.oaid ?? "", result.imei ?? "", result.idfa ?? "");
        ReadAddictionInfo(result, members.GetValueOrDefault("addictioninfo"));
        return result;
    }

    /// <param name="report">A JSON object whose member "message" ends with the player's age behind a "_".</param>
    /// <param name="result">None when that member is missing, which is fine.</param>
    /// <returns>False when the report makes no sense.</returns>
    public static bool TryReadPayment(string report, out U8LoginResult? result)
    {
        result = null;
        if (SdkReport.Read(report) is not { } members)
            return false;
        if (members.GetValueOrDefault("message") is not { } message)
            return true;
        if (message.Split('_') is not [_, var age])
            return false;
        result = new U8LoginResult { age = StringUtil.StringToInt(age) };
        return true;
    }

    /// <returns>None when the report isn't made of two parts.</returns>
    public static U8LoginResult? ReadRealName(string report)
        => report.Split('_') is [var id, var age] ? new U8LoginResult { sdkUserID = id, age = StringUtil.StringToInt(age) } : null;

    private static void ReadAddictionInfo(U8LoginResult result, string? info)
    {
        if (info?.Split('_') is [var level, var isTemp, var age, var birth])
        {
            (result.andiAddictionLevel, result.isTemp, result.age, result.birth) = (level, isTemp == "1", StringUtil.StringToInt(age), birth);
            return;
        }
        if (info is not null)
            Log.Secret(LogKind.Error, "Addiction Info Error:", info);
        (result.andiAddictionLevel, result.isTemp, result.age, result.birth) = ("0", false, 100, "0"); // an adult
    }
}
