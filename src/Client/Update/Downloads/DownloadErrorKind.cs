namespace Client.Update.Downloads;

/// <summary>Why a task of the download queue has failed.</summary>
public enum DownloadErrorKind
{
    None = 0,

    /// <summary>The server doesn't answer, answers with an error or breaks off.</summary>
    Network = 1,

    /// <summary>The file can't be written or read.</summary>
    File = 2,

    /// <summary>Another file came than the expected one.</summary>
    DigestMismatch = 3,
}
