namespace Client.Net.Buffers;

/// <summary>A read needs more bytes than there are.</summary>
public sealed class OctetsException() : Exception("there are fewer bytes than were to be read");
