using System.Reflection;
using System.Text.Json;
using Client.Core;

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

    /// <summary>Makes a record of the members that it has a field for. A number that is none counts as 0.</summary>
    /// <exception cref="FormatException">A member that must be true or false is neither.</exception>
    public static T Make<T>(Dictionary<string, string> members) where T : new()
    {
        T record = new();
        foreach (FieldInfo field in typeof(T).GetFields())
        {
            if (members.TryGetValue(field.Name, out string? text))
                field.SetValue(record, field.FieldType == typeof(int) ? StringUtil.StringToInt(text) : field.FieldType == typeof(bool) ? bool.Parse(text) : text);
        }
        return record;
    }

    /// <summary>Makes a record of its members' values in their order, as scripts pass them. More than that are ignored.</summary>
    /// <exception cref="ArgumentException">Some are missing.</exception>
    /// <exception cref="FormatException">One that must be a whole number isn't.</exception>
    public static T Arrange<T>(string[] values)
    {
        ParameterInfo[] members = typeof(T).GetConstructors().Single().GetParameters();
        if (values.Length < members.Length)
            throw new ArgumentException($"{typeof(T).Name} has {members.Length} fields, not {values.Length}", nameof(values));
        return (T)Activator.CreateInstance(typeof(T), [.. members.Zip(values, (member, value) => Convert.ChangeType(value, member.ParameterType))])!;
    }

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
                JsonValueKind.Number when member.Value.TryGetDecimal(out decimal number) => number.ToString(),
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
