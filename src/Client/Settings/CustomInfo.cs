using System.Globalization;
using System.Xml;
using System.Xml.Linq;
using Client.Core;

namespace Client.Settings;

/// <summary>What <c>config/custom_info.xml</c> says of this build, in the attributes of its root.</summary>
internal sealed class CustomInfo
{
    private static readonly string RelativePath = Path.Combine("config", "custom_info.xml");

    private readonly XElement _root;

    private CustomInfo(XElement root) => _root = root;

    public bool CustomRes => Read("custom_res") == "1";

    /// <summary>Seconds that the health notice stays; 0 when the text is no number.</summary>
    public float HealthNoticeTime
        => float.TryParse(Read("jiankang_time"), NumberStyles.Float, null, out float seconds) ? seconds : 0f;

    public bool HideUpdate => Read("hide_update") == "1";

    public string BuildNum => Read("buildnum");

    /// <summary>None when the file doesn't say.</summary>
    public bool? HideVersion => _root.Attribute("hide_version") is { } value ? value.Value == "1" : null;

    public PathCode PathCode
    {
        get
        {
            try
            {
                return PathCode.Parse(Read("pathcode"));
            }
            catch (InvalidDataException error)
            {
                throw new StartupFileException(StreamingAssetHelper.FindFile(RelativePath), error.Message, error);
            }
        }
    }

    /// <summary>Reads the file; a developer's copy goes before the shipped one once the paths are known.</summary>
    /// <exception cref="StartupFileException">It is missing or damaged.</exception>
    public static CustomInfo Load()
    {
        try
        {
            return new(SafeXml.Parse(StreamingAssetHelper.ReadFileText(RelativePath)));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new StartupFileException(StreamingAssetHelper.FindFile(RelativePath), "the file can't be read", error);
        }
        catch (XmlException error)
        {
            throw new StartupFileException(StreamingAssetHelper.FindFile(RelativePath), $"the file is damaged ({error.Message})", error);
        }
    }

    private string Read(string attribute)
        => _root.Attribute(attribute)?.Value
            ?? throw new StartupFileException(StreamingAssetHelper.FindFile(RelativePath), $"the attribute \"{attribute}\" is missing");
}
