using System.Net;

namespace Client.Update.Downloads;

/// <summary>What a download has failed of.</summary>
/// <param name="Kind">None when it hasn't.</param>
/// <param name="WebStatus">A <see cref="WebExceptionStatus"/> when the network was at fault, else 0.</param>
/// <param name="Message">For the log.</param>
internal readonly record struct DownloadError(DownloadErrorKind Kind, int WebStatus, string Message)
{
    public static DownloadError Of(Exception error) => error switch
    {
        WebException web => new(DownloadErrorKind.Network, (int)web.Status, web.Message),
        InvalidDataException => new(DownloadErrorKind.DigestMismatch, 0, error.Message),
        IOException or UnauthorizedAccessException => new(DownloadErrorKind.File, 0, error.Message),
        _ => new(DownloadErrorKind.Network, (int)WebExceptionStatus.UnknownError, error.Message), // such as an address that is none
    };
}
