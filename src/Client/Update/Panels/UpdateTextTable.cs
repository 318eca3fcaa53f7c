using System.Xml;
using System.Xml.Linq;
using Client.Core;
using Client.UI.Texts;

namespace Client.Update.Panels;

/// <summary>The texts of the update screens, which show before any script has run. A text without translation stays as it is.</summary>
public sealed class UpdateTextTable
{
    private Dictionary<string, string> _texts = [];

    /// <summary>Reads elements with the attributes "origin" and "translation", in place of what was there.</summary>
    /// <returns>False when the file is damaged; what came before the damage counts.</returns>
    public bool Load(string xml)
    {
        _texts = [];
        try
        {
            foreach (XElement entry in SafeXml.Parse(xml).Elements())
            {
                if (!entry.HasAttributes)
                    return false;
                if (entry.Attribute("origin") is { } origin && entry.Attribute("translation") is { } translation)
                    _texts[origin.Value] = translation.Value;
            }
            return true;
        }
        catch (XmlException)
        {
            return false;
        }
    }

    public string GetText(string key) => Translation.Of(_texts.GetValueOrDefault(key, key));
}
