namespace HLVEngine.Patcher;

/// <summary>The installed version and the server's newest; each may be invalid while it isn't known.</summary>
internal sealed record PatcherVersions(PatchVersion Local, PatchVersion Server);
