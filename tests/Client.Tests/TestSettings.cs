using System.Runtime.CompilerServices;
using Client.Core;

// There is one world at a time, so the tests of this assembly take turns.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Client.Tests;

internal static class TestSettings
{
    /// <summary>As the program does before its first scene.</summary>
    [ModuleInitializer]
    public static void Install()
    {
        GameLayers.Install();
        ComponentTypes.Add(typeof(GameLayers).Assembly);
    }
}
