using System.Diagnostics.CodeAnalysis;

namespace Engine.Web;

/// <summary>Tells web addresses from other texts.</summary>
public static class WebAddress
{
    /// <summary>Whether a text is an http or https address.</summary>
    public static bool TryParse(string text, [NotNullWhen(true)] out Uri? address)
        => Uri.TryCreate(text, UriKind.Absolute, out address)
            && (address.Scheme == Uri.UriSchemeHttp || address.Scheme == Uri.UriSchemeHttps);
}
