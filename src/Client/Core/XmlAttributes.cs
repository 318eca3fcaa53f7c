using System.Globalization;
using System.Xml.Linq;

namespace Client.Core;

/// <summary>Reads attributes as values. A missing one counts as 0 or false, a malformed one or one out of range is a <see cref="FormatException"/>.</summary>
public static class XmlAttributes
{
    public static string? Text(this XElement element, string attribute) => element.Attribute(attribute)?.Value;

    public static int Int(this XElement element, string attribute)
        => element.Text(attribute) is not { } text ? 0
            : int.TryParse(text, out int number) ? number
            : throw new FormatException($"'{text}' is no whole number that fits: {attribute} of <{element.Name}>");

    public static float Float(this XElement element, string attribute)
        => element.Text(attribute) is not { } text ? 0f
            : float.TryParse(text, NumberStyles.Float, null, out float number) && float.IsFinite(number) ? number
            : throw new FormatException($"'{text}' is no number that fits: {attribute} of <{element.Name}>");

    /// <summary>"true" or "false", in letters of any case.</summary>
    public static bool Bool(this XElement element, string attribute) => element.Text(attribute) is { } text && bool.Parse(text);
}
