using System.Globalization;
using System.Text.Json;

namespace Client.Sdk.Callbacks;

/// <summary>Reads the JSON objects that the SDKs of channels report. These mix up texts and numbers.</summary>
internal static class SdkReport
{
    /// <returns>The members as texts by their names, without those that are null or damaged; none when the report is no JSON object.</returns>
    public static Dictionary<string, string>? Read(string report)
    {
        try
        {
            using JsonDocument document = JsonDocument.Parse(report);
            if (document.RootElement.ValueKind != JsonValueKind.Object)
                return null;
            Dictionary<string, string> members = [];
            foreach (JsonProperty member in document.RootElement.EnumerateObject())
                Add(members, member);
            return members;
        }
        catch (Exception error) when (error is JsonException or ArgumentException)
        {
            return null; // the caller logs the report
        }
    }

    /// <returns>0 for what is no whole number.</returns>
    public static int ReadNumber(string text)
        => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : 0;

    private static void Add(Dictionary<string, string> members, JsonProperty member)
    {
        try
        {
            string? text = member.Value.ValueKind switch
            {
                JsonValueKind.Null => null,
                JsonValueKind.String => member.Value.GetString(),
                JsonValueKind.True => bool.TrueString,
                JsonValueKind.False => bool.FalseString,
                JsonValueKind.Number when member.Value.TryGetDecimal(out decimal number) => number.ToString(CultureInfo.InvariantCulture),
                _ => member.Value.GetRawText(),
            };
            if (text is not null)
                members[member.Name] = text;
        }
        catch (InvalidOperationException)
        {
            // Half a surrogate pair: the rest of the report counts all the same.
        }
    }
}
