using Client.Update.Downloads;

namespace Client.Update.Program;

/// <summary>Hears of the progress of a download, on the thread that carries it out.</summary>
public delegate void UpdateCallback(object sender, DownloadProgressArgs progress);
