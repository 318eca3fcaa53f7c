namespace Client.Update.Downloads;

/// <summary>What a task of the download queue looked like when it was asked for. Scripts see these names.</summary>
/// <param name="md5">The file's digest in 32 lower-case hexadecimal digits, by which the task is known.</param>
/// <param name="url">Where the file comes from.</param>
/// <param name="localPath">Where the file goes.</param>
/// <param name="status">Where the task stands.</param>
/// <param name="totalSize">Bytes of the whole file, as last heard; -1 when the server doesn't say.</param>
/// <param name="finishedSize">Bytes on disk, those of earlier attempts included.</param>
[ForScripts]
[method: NotForScripts]
public readonly record struct DownloadTaskInfo(
    string md5, string url, string localPath, DownloadState status, long totalSize, long finishedSize);
