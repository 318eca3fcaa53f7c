namespace Client.Update.Program;

/// <summary>Whether the game's servers rest, and why.</summary>
public readonly record struct MaintenanceInfo(bool status, string? reason);
