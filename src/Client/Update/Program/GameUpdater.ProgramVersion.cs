using System.Collections;
using System.Xml.Linq;
using Client.Core;
using Engine.Web;

namespace Client.Update.Program;

/// <remarks>The file in which the publisher announces program versions.</remarks>
public sealed partial class GameUpdater
{
    /// <summary>Letters that a version's name may have, and a text about it.</summary>
    internal const int MostName = 100, MostText = 5000;

    /// <summary>Fetches the file in the way that the platform configuration names.</summary>
    /// <param name="result">Whether it succeeded, and the text.</param>
    /// <exception cref="InvalidDataException">The configuration names no known way.</exception>
    public static IEnumerator GetProgramVersion(Pair<bool, string> result)
    {
        result.first = false;
        XElement? node = PlatformConfig.GetConfig("program_get_version");
        string method = node?.Text("method") ?? "";
        if (method != "get_by_url")
            throw new InvalidDataException("unsupported program_get_version method: " + method);
        string url = node!.Text("url") ?? throw new InvalidDataException("\"program_get_version\" has no \"url\"");
        yield return DownloadVersionFile(url, result);
    }

    /// <summary>Tries once.</summary>
    /// <param name="url">An http or https address.</param>
    /// <param name="result">Whether it succeeded, and the text.</param>
    public static IEnumerator DownloadVersionFile(string url, Pair<bool, string> result)
    {
        using WebRequest request = Fetch(RandomStringHelper.AddRandomQuery(url));
        yield return request;
        if (request.HasFailed)
        {
            Log.Warning("Failed to download version file: " + url);
            Log.Warning(request.Error);
            yield break;
        }
        (result.first, result.second) = (true, request.Text);
    }

    /// <summary>Reads an element of the version file.</summary>
    /// <exception cref="InvalidDataException">Something is missing or malformed.</exception>
    public static ProgramVersionInfo ParseProgramVersionInfo(XElement element)
    {
        XElement update = Child(element, "update"), description = Child(element, "description");
        if (!int.TryParse(Required(element, "value"), out int value))
            throw new InvalidDataException($"the version \"{element.Text("value")}\" of <{element.Name}> is no number");
        return new()
        {
            value = value,
            compatible_version = StringUtil.StringToInt(Required(element, "compatible_version")),
            minimum_resource_version = Required(element, "minimum_resource_version"),
            update_method = Required(update, "method"),
            update_url = Cut(update.Text("url") ?? "", MostText),
            update_md5 = update.Text("md5"),
            name = Cut(Required(description, "name"), MostName),
            content = Cut(Required(description, "content"), MostText),
        };
    }

    /// <summary>Keeps the beginning of a text for the player: each letter that is laid out takes memory.</summary>
    internal static string Cut(string text, int most)
        => text.Length <= most ? text : text[..(char.IsHighSurrogate(text[most - 1]) ? most - 1 : most)] + "…";

    private static XElement Child(XElement element, string name)
        => element.Element(name) ?? throw new InvalidDataException($"<{element.Name}> has no <{name}>");

    private static string Required(XElement element, string attribute)
        => element.Text(attribute) ?? throw new InvalidDataException($"<{element.Name}> has no \"{attribute}\"");
}
