/*
 * Mounts the shipped files as layer 3 and tries to open a damaged package, to show that the native
 * library's complaint reaches the engine's log.
 */
using Client.Core;
using Client.Core.Files;
using Engine.Assets;

namespace Client.Tests.Core;

public sealed class NativeEngineCallbacksTests
{
    [Fact]
    public void LibraryKnowsTheShippedFilesAndReportsToTheLog()
    {
        List<string> messages = [];
        void Note(string message, string stackTrace, Engine.LogKind kind) => messages.Add(message);
        File.WriteAllText(Path.Join(AppPaths.StreamingAssets, "damaged.png"), "no package");
        Engine.Log.ReceivedAnyThread += Note;
        try
        {
            NativeEngineCallbacks.Init();
            Assert.True(NativeFileReader.InitPackageLayer(3, "assets://", readsLooseFiles: false));
            Assert.False(NativeFileReader.OpenFilePackage(3, "damaged.png", "damaged"));
        }
        finally
        {
            // The event is static, so a handler left on it would go on collecting messages from
            // other tests.
            Engine.Log.ReceivedAnyThread -= Note;
        }
        Assert.Contains(messages, message => message.Contains("damaged.png"));
    }
}
