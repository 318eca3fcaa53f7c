using System.Xml;
using System.Xml.Linq;

namespace Client.Core;

/// <summary>Reads XML that may come from anywhere.</summary>
public static class SafeXml
{
    /// <summary>No file of ours goes deeper. The time to build a tree grows with the square of its depth.</summary>
    private const int MostLevels = 200;

    /// <summary>Of one element. The time to add one grows with those that it has.</summary>
    private const int MostAttributes = 1000;

    /// <returns>The root element.</returns>
    /// <exception cref="XmlException">The text is no XML, or takes too long to read.</exception>
    public static XElement Parse(string text)
    {
        XmlReaderSettings settings = new() { DtdProcessing = DtdProcessing.Parse, XmlResolver = null, MaxCharactersFromEntities = 1_000_000 };
        using XmlReader reader = XmlReader.Create(new StringReader(text), settings);
        while (reader.Read())
        {
            if (reader.Depth > MostLevels)
                throw new XmlException("the elements are nested too deeply");
            if (reader.AttributeCount > MostAttributes)
                throw new XmlException("an element has too many attributes");
        }
        return XDocument.Parse(text).Root!;
    }
}
