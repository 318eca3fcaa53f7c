using System.Text;

namespace Engine.Web;

/// <summary>Named values to send with a web request, in the order they were added.</summary>
/// <remarks>
/// Texts alone are sent URL-encoded; one binary field makes the whole form multipart. .NET's own multipart content leaves names
/// without quotes and writes those of files twice, which simple servers don't understand.
/// </remarks>
public sealed class WebForm
{
    private static readonly byte[] PngSignature = [0x89, (byte)'P', (byte)'N', (byte)'G', 0x0D, 0x0A, 0x1A, 0x0A];

    private readonly List<Field> _fields = [];
    private readonly string _boundary;
    private bool _isMultipart;

    public WebForm() => _boundary = $"form-{Guid.NewGuid():N}";

    /// <summary>Makes a multipart form whatever it will hold.</summary>
    /// <param name="boundary">Stands between the fields, so it mustn't occur in any.</param>
    public WebForm(string boundary) => (_boundary, _isMultipart) = (boundary, true);

    /// <summary>The body's type, as the request's header says it.</summary>
    public string ContentType => _isMultipart ? $"multipart/form-data; boundary={_boundary}" : WebRequest.FormType;

    public WebForm AddText(string name, string value)
    {
        _fields.Add(new Field(name, Encoding.UTF8.GetBytes(value), null, null));
        return this;
    }

    /// <summary>Adds a file. Without a name and a type of its own it gets those of a picture or of plain data, by its content.</summary>
    public WebForm AddFile(string name, byte[] content, string? fileName = null, string? contentType = null)
    {
        _isMultipart = true;
        bool isPicture = content.AsSpan().StartsWith(PngSignature);
        _fields.Add(new Field(
            name,
            content,
            fileName ?? name + (isPicture ? ".png" : ".dat"),
            contentType ?? (isPicture ? "image/png" : "application/octet-stream")));
        return this;
    }

    /// <summary>The body as it is sent.</summary>
    public byte[] ToBytes() => _isMultipart ? WriteParts() : Encoding.ASCII.GetBytes(string.Join('&', _fields.Select(
        field => $"{EscapeForUrl(field.Name)}={EscapeForUrl(Encoding.UTF8.GetString(field.Content))}")));

    private byte[] WriteParts()
    {
        using MemoryStream body = new();
        foreach (Field field in _fields)
        {
            string file = field.FileName is null ? "" : $"; filename=\"{EscapeForHeader(field.FileName)}\"\r\nContent-Type: {field.ContentType}";
            Write($"--{_boundary}\r\nContent-Disposition: form-data; name=\"{EscapeForHeader(field.Name)}\"{file}\r\n\r\n");
            body.Write(field.Content);
            Write("\r\n");
        }
        Write($"--{_boundary}--\r\n");
        return body.ToArray();

        void Write(string text) => body.Write(Encoding.UTF8.GetBytes(text));
    }

    private static string EscapeForUrl(string text) => Uri.EscapeDataString(text).Replace("%20", "+");

    /// <remarks>As browsers do it: otherwise a name could end the header and add others.</remarks>
    private static string EscapeForHeader(string text) => text.Replace("\"", "%22").Replace("\r", "%0D").Replace("\n", "%0A");

    private sealed record Field(string Name, byte[] Content, string? FileName, string? ContentType);
}
