using System.Text.Json;
using System.Xml;

namespace Packer;

/// <summary>Something in the content folder must be mended before it can be packed.</summary>
public sealed class ContentException(string message) : Exception(message)
{
    /// <summary>Reads a file that people have written; when it is damaged, the message names it.</summary>
    /// <exception cref="ContentException">It is.</exception>
    public static T NameDamaged<T>(string file, Func<T> read)
    {
        try
        {
            return read();
        }
        catch (JsonException error) when (error.LineNumber is { } line) // counts from 0
        {
            throw new ContentException($"{file}, line {line + 1}: {error.Message}");
        }
        catch (Exception error) when (error is JsonException or XmlException or InvalidOperationException or ArgumentException or IOException) // the last two of workbooks and tables
        {
            throw new ContentException($"{file}: {error.Message}");
        }
    }
}
