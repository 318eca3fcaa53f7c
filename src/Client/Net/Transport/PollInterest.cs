namespace Client.Net.Transport;

/// <summary>What an object wants to hear of its socket in this pass.</summary>
/// <param name="WantRead">That bytes have come, or a client.</param>
/// <param name="WantWrite">That there is room for bytes.</param>
/// <param name="Closed">Nothing more: the socket is to be released.</param>
/// <param name="WantError">That something is wrong.</param>
public readonly record struct PollInterest(bool WantRead = false, bool WantWrite = false, bool Closed = false, bool WantError = false);
