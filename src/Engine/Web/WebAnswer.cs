using System.Text;

namespace Engine.Web;

/// <summary>How a web request ended. Never changes, so that any thread may hand it to the main thread.</summary>
/// <param name="Error">What went wrong; empty when all is well.</param>
/// <param name="Bytes">The body, also of an error page.</param>
/// <param name="TextEncoding">How the server says that the body is written.</param>
internal sealed record WebAnswer(string Error, byte[] Bytes, Encoding TextEncoding)
{
    public static WebAnswer Failure(string error) => new(error, [], Encoding.UTF8);
}
