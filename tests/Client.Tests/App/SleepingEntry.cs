using Client.App;
using Client.Settings;

namespace Client.Tests.App;

/// <summary>The entry component for tests that need its settings, but not the game that it starts.</summary>
internal static class SleepingEntry
{
    public static EntryPoint Add()
    {
        GameObject owner = new("EntryPoint");
        owner.SetActive(false);
        EntryPoint entry = owner.AddComponent<EntryPoint>();
        ClientHost.Instance = entry;
        return entry;
    }
}
