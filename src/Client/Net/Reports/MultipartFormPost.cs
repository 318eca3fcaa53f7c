using Engine.Web;

namespace Client.Net.Reports;

/// <summary>Posts forms of texts and files. Blocks, so call it on a worker thread.</summary>
public static class MultipartFormPost
{
    private static readonly HttpClient Client = new(new SocketsHttpHandler { UseCookies = false });

    /// <param name="url">Where to.</param>
    /// <param name="userAgent">Who sends it.</param>
    /// <param name="fields">In their order: each a text, a <see cref="FileParameter"/> or none.</param>
    /// <exception cref="HttpRequestException">The server can't be reached or refuses the form.</exception>
    public static HttpResponseMessage Post(string url, string userAgent, IEnumerable<(string Name, object? Value)> fields)
    {
        string boundary = $"----------{Guid.NewGuid():N}";
        return PostForm(url, userAgent, "multipart/form-data; boundary=" + boundary, BuildBody(fields, boundary));
    }

    public static byte[] BuildBody(IEnumerable<(string Name, object? Value)> fields, string boundary)
    {
        WebForm form = new(boundary);
        foreach ((string name, object? value) in fields)
        {
            if (value is FileParameter file)
                form.AddFile(name, file.File, file.FileName ?? name, file.ContentType ?? "application/octet-stream");
            else
                form.AddText(name, $"{value}");
        }
        return form.ToBytes();
    }

    /// <inheritdoc cref="Post"/>
    public static HttpResponseMessage PostForm(string url, string userAgent, string contentType, byte[] body)
    {
        Uri address = new(url);
        if (address.Scheme != Uri.UriSchemeHttp && address.Scheme != Uri.UriSchemeHttps)
            throw new ArgumentException("request is not a http request", nameof(url));
        using HttpRequestMessage request = new(HttpMethod.Post, address) { Content = new ByteArrayContent(body) };
        request.Content.Headers.TryAddWithoutValidation("Content-Type", contentType);
        request.Headers.TryAddWithoutValidation("User-Agent", userAgent);
        HttpResponseMessage response = Client.Send(request, HttpCompletionOption.ResponseHeadersRead); // the rest may have no end
        if (response.IsSuccessStatusCode)
            return response;
        using (response)
            return response.EnsureSuccessStatusCode();
    }
}
