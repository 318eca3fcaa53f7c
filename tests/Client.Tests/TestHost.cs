using Client.Settings;

namespace Client.Tests;

/// <summary>The program's settings without the program.</summary>
internal sealed class TestHost : ClientHost;
