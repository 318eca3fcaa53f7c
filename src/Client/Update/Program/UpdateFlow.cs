using System.Collections;
using System.Text;
using Client.Settings;
using Client.Net.Session;
using Client.Update.Panels;
using Engine;
using Engine.Assets;

namespace Client.Update.Program;

/// <summary>Finds out before the scripts start which version is the newest.</summary>
public sealed class UpdateFlow
{
    /// <summary>Seconds that the update server has for its answer.</summary>
    private const float AnswerTimeout = 5f;
    private const string TextFile = "launcher/stringtable.xml";

    private readonly UpdateTextTable _texts = new();

    private UpdateFlow()
    {
        if (BuiltInResources.ReadFile(TextFile) is { } file && !_texts.Load(Encoding.UTF8.GetString(file.Span)))
            Log.Warning($"{TextFile} is damaged: some update texts show in English");
    }

    public static UpdateFlow Instance { get; } = new();

    public string GetText(string key) => _texts.GetText(key);

    /// <summary>Asks the update server for the newest version; the start-up waits for the end.</summary>
    /// <remarks>Without a server, or when it doesn't answer, the game starts as it is installed.</remarks>
    public IEnumerator RunUpdate()
    {
        string address = ClientHost.Instance.patchWebUrl;
        if (address.Length == 0)
        {
            Log.Info("no update server is set up: playing with the installed resources");
            yield break;
        }
        DirClient.RequestVersionFile(address);
        float end = Clock.RealTime + AnswerTimeout;
        while (!DirClient.Instance.HasReply() && Clock.RealTime < end)
            yield return null;
        if (DirClient.Instance.HasReply() && DirClient.Instance.GetDirVersion() is { } version)
            GameUpdater.ReadVersionFile(version);
        else
            Log.Warning($"{address} doesn't answer: playing with the installed resources");
    }
}
