/*
 * Turns text into the bytes of the buffer and back. Calls that name no encoding share one static
 * default, so changing it also alters how buffers filled earlier are read. The bytes don't record
 * their encoding; reader and writer must agree on it.
 */
using System.Text;

namespace Client.Net.Buffers;

public partial class Octets
{
    private static Encoding _defaultEncoding = Encoding.UTF8; // of all messages, whoever sends them

    public Octets(string text) : this(text, _defaultEncoding) { }

    public Octets(string text, Encoding encoding) : this(encoding.GetBytes(text)) { }

    /// <exception cref="ArgumentException">There is no encoding of that name.</exception>
    public static Octets wrap(string text, string encodingName) => wrap(Encoding.GetEncoding(encodingName).GetBytes(text));

    /// <summary>Names the encoding of texts for which none is given; UTF-8 unless changed.</summary>
    public static void SetDefaultEncoding(string name) => _defaultEncoding = Encoding.GetEncoding(name);

    public string GetString() => _defaultEncoding.GetString(Span);

    /// <summary>
    /// Offset and length count bytes, not characters; a range that cuts a UTF-8 character in two
    /// yields replacement characters.
    /// </summary>
    public string GetString(int offset, int length) => _defaultEncoding.GetString(_bytes, offset, length);

    public string GetString(string encodingName) => GetString(0, _size, encodingName);

    public string GetString(int offset, int length, string encodingName) => GetString(offset, length, Encoding.GetEncoding(encodingName));

    public string GetString(Encoding encoding) => GetString(0, _size, encoding);

    public string GetString(int offset, int length, Encoding encoding) => encoding.GetString(_bytes, offset, length);

    public void SetString(string text) => Take(_defaultEncoding.GetBytes(text));

    [ForScripts]
    public string getStringUnicode() => Encoding.Unicode.GetString(Span);

    [ForScripts]
    public void setStringUnicode(string text) => Take(Encoding.Unicode.GetBytes(text));

    public override string ToString() => GetString();

    /// <summary>
    /// Adopts the freshly encoded array without copying, so the capacity equals the text's byte
    /// count until Reserve next grows it.
    /// </summary>
    private void Take(byte[] bytes)
    {
        _bytes = bytes;
        _size = bytes.Length;
    }
}
