using System.Globalization;
using System.Xml;
using System.Xml.Linq;
using Client.Core;

namespace Client.Update.Downloads;

/// <summary>Tells one remote file from another, so that only bytes of the same one are put together.</summary>
/// <param name="TimeStamp">The server's "Last-Modified" as sent; empty when it sent none.</param>
/// <param name="FileSize">Bytes; -1 when the server didn't say.</param>
/// <param name="Tag">The server's "ETag" as sent; empty when it sent none.</param>
internal readonly record struct Fingerprint(string TimeStamp, long FileSize, string Tag = "")
{
    /// <summary>Whether it changes with the file. Else the file can't be resumed.</summary>
    public bool IsProof => TimeStamp.Length > 0 || HasStrongTag;

    /// <summary>What the server itself can tell by whether the file is still the same: a strong tag, or a date as the standard writes it. Empty: nothing.</summary>
    public string Condition => HasStrongTag ? Tag
        : DateTimeOffset.TryParseExact(TimeStamp, "r", null, DateTimeStyles.None, out _) ? TimeStamp
        : "";

    private bool HasStrongTag => Tag is ['"', .., '"'] && Tag.All(char.IsAscii);

    /// <summary>Reads the file kept beside an unfinished download. A missing or damaged one fits no remote file.</summary>
    public static Fingerprint Read(string path)
    {
        try
        {
            XElement root = SafeXml.Parse(File.ReadAllText(path));
            if (root.Name == "finger_print"
                && root.Attribute("time_stamp") is { } timeStamp
                && long.TryParse(root.Attribute("file_size")?.Value, out long size))
                return new(timeStamp.Value, size, root.Attribute("tag")?.Value ?? "");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or XmlException)
        {
            // As good as none: the download begins anew.
        }
        return new("", 0);
    }

    public void Write(string path)
    {
        XElement root = new("finger_print", new XAttribute("time_stamp", TimeStamp), new XAttribute("file_size", FileSize));
        if (Tag.Length > 0)
            root.Add(new XAttribute("tag", Tag));
        File.WriteAllText(path, root.ToString());
    }
}
