using System.Collections;
using System.Text;
using Engine;
using Engine.Assets;

namespace Client.Update;

/// <summary>Brings the program and its resources up to date before the scripts start.</summary>
public sealed class UpdateFlow
{
    private const string TextFile = "launcher/stringtable.xml";

    private readonly UpdateTextTable _texts = new();

    private UpdateFlow()
    {
        if (BuiltInResources.ReadFile(TextFile) is { } file && !_texts.Load(Encoding.UTF8.GetString(file.Span)))
            Log.Warning($"{TextFile} is damaged: some update texts show in English");
    }

    public static UpdateFlow Instance { get; } = new();

    public string GetText(string key) => _texts.GetText(key);

    /// <summary>The steps of an update; the start-up waits for their end.</summary>
    public IEnumerator RunUpdate()
    {
        Log.Warning("no update server is set up: playing with the installed resources");
        yield break;
    }
}
