/*
 * Hands event handlers a pack's id and outcome, both fixed at construction.
 */
namespace Client.Update.Packs;

public sealed class PackEventArgs(string id, bool success) : EventArgs
{
    public string Id { get; } = id;

    public bool Success { get; } = success;
}
