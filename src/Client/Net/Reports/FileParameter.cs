namespace Client.Net.Reports;

/// <summary>A file as a field of a form.</summary>
/// <param name="File">Its content.</param>
/// <param name="FileName">None: the field's name.</param>
/// <param name="ContentType">None: plain bytes.</param>
public sealed record FileParameter(byte[] File, string? FileName = null, string? ContentType = null);
