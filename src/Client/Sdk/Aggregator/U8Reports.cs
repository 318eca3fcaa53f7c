using System.Globalization;
using System.Text.Json;
using Engine;

namespace Client.Sdk.Aggregator;

/// <summary>Reads what the aggregator's SDK reports.</summary>
internal static class U8Reports
{
    /// <returns>None when the text is no JSON object.</returns>
    /// <exception cref="FormatException">A member that must be true or false is neither.</exception>
    public static U8LoginResult? ReadLogin(string report)
    {
        using JsonDocument? document = Parse(report);
        if (document?.RootElement is not { ValueKind: JsonValueKind.Object } members)
            return null;
        U8LoginResult result = new()
        {
            isSuc = ReadFlag(members, "isSuc"),
            isSwitchAccount = ReadFlag(members, "isSwitchAccount"),
            userID = ReadText(members, "userID"),
            sdkUserID = ReadText(members, "sdkUserID"),
            username = ReadText(members, "username"),
            sdkUsername = ReadText(members, "sdkUsername"),
            token = ReadText(members, "token"),
            oaid = ReadText(members, "oaid") ?? "",
            imei = ReadText(members, "imei") ?? "",
            idfa = ReadText(members, "idfa") ?? "",
        };
        ReadAddictionInfo(result, ReadText(members, "addictioninfo"));
        return result;
    }

    /// <param name="report">A JSON object whose member "message" ends with the player's age behind a "_".</param>
    /// <param name="result">None when that member is missing, which is fine.</param>
    /// <returns>False when the report makes no sense.</returns>
    public static bool TryReadPayment(string report, out U8LoginResult? result)
    {
        result = null;
        using JsonDocument? document = Parse(report);
        if (document?.RootElement is not { ValueKind: JsonValueKind.Object } members)
            return false;
        if (ReadText(members, "message") is not { } message)
            return true;
        if (message.Split('_') is not [_, var age])
            return false;
        result = new U8LoginResult { age = ReadNumber(age) };
        return true;
    }

    /// <returns>None when the report isn't made of two parts.</returns>
    public static U8LoginResult? ReadRealName(string report)
        => report.Split('_') is [var id, var age] ? new U8LoginResult { sdkUserID = id, age = ReadNumber(age) } : null;

    private static void ReadAddictionInfo(U8LoginResult result, string? info)
    {
        if (info?.Split('_') is [var level, var isTemp, var age, var birth])
        {
            (result.andiAddictionLevel, result.isTemp, result.age, result.birth) = (level, isTemp == "1", ReadNumber(age), birth);
            return;
        }
        if (info is not null)
            Log.Secret(LogKind.Error, "Addiction Info Error:", info);
        (result.andiAddictionLevel, result.isTemp, result.age, result.birth) = ("0", false, 100, "0"); // an adult
    }

    private static JsonDocument? Parse(string text)
    {
        try
        {
            return JsonDocument.Parse(text);
        }
        catch (JsonException)
        {
            return null; // the caller logs the text
        }
    }

    private static bool ReadFlag(JsonElement members, string name) => ReadText(members, name) is { } text && bool.Parse(text);

    /// <summary>A member of any kind as text; none when it is missing or null.</summary>
    private static string? ReadText(JsonElement members, string name)
    {
        if (!members.TryGetProperty(name, out JsonElement value))
            return null;
        return value.ValueKind switch
        {
            JsonValueKind.Null => null,
            JsonValueKind.String => value.GetString(),
            JsonValueKind.True => bool.TrueString,
            JsonValueKind.False => bool.FalseString,
            JsonValueKind.Number when value.TryGetDecimal(out decimal number) => number.ToString(CultureInfo.InvariantCulture),
            _ => value.GetRawText(),
        };
    }

    private static int ReadNumber(string text)
        => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : 0;
}
