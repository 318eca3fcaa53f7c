using System.Text.Json;
using Engine;
using Engine.Assets;
using Engine.Scene.Saving;

namespace Tools.Plots.Records;

/// <summary>A plot as its file holds it: one line of a dialogue, how it is shown, and what happens meanwhile.</summary>
/// <remarks>The names of the fields are those in the file. Pictures, sounds and templates are numbers of the sheet of resources.</remarks>
public sealed class PlotData : IStoredForm
{
    /// <summary>In the order of <see cref="PlotEventType"/>.</summary>
    private static readonly Type[] Kinds =
    [
        typeof(PlotAnimEventData), typeof(PlotEyesActionData), typeof(PlotMouthActionData), typeof(PlotFaceActionData),
        typeof(PlotEffectActionData), typeof(PlotFaceLibActionData), typeof(PlotSpeakOnSideActionData),
    ];

    public int id;
    public float stayTime = 5f; // in seconds, as all times
    public float speakDuration;

    /// <summary>The line itself, for whoever writes it; files only hold its number.</summary>
    [NotSaved]
    public string? content;

    public int contentId;
    public bool insertName;
    public bool isbymix;
    public bool istrends;
    public bool isgaosi;
    public bool isAutoText;
    public bool islefttext;
    public bool isrighttext;
    public bool ismid;
    public bool ismidname;
    public bool isbottomMsk;
    public float textShowTime;
    public float imageSpendTime;
    public float imageShowTime;
    public int midnameid;
    public int soundRes;
    public bool notClearImg;
    public int bgmRes;
    public int imageRes;
    public int playerImageRes;
    public int imageType;
    public bool imageFullscreen;
    public Vector2 imagePos;
    public int extraUiRes;
    public int monsterId;
    public int location;
    public float scale = 1f;
    public bool isSceneBg;
    public string sceneBgPoint = "dialogue_1";
    public int showMeName = 9048;
    public PlotCharacterType characterType;
    public string? defaultAnim;

    /// <summary>What happens while the line shows.</summary>
    [NotSaved]
    public List<PlotEventData> events = [];

    /// <summary>The events as texts, because records in a list are all of one class.</summary>
    public List<string> eventsJson = [];

    public PlotClearType clearType;
    public int[] clearIds = [];
    public bool introduce;
    public int introduceName;
    public int introduceUnion;
    public int introduceProf;

    public List<PlotEventData> GetEvents() => events;

    public void AddEvent(PlotEventData? record)
    {
        if (record is not null)
            events.Add(record);
    }

    public void ToStoredForm()
        => eventsJson = [.. events.Where(record => record is not null && Kinds.Contains(record.GetType())).Select(record => RecordJson.Write(record))];

    public void FromStoredForm()
    {
        events.Clear();
        foreach (string text in eventsJson ?? [])
            AddEvent(ReadEvent(text));
    }

    /// <returns>None for a text without a known kind, and for a damaged one, which is logged.</returns>
    private static PlotEventData? ReadEvent(string text)
    {
        int kind = Array.FindIndex(Kinds, known => text.Contains($"\"type\":{Array.IndexOf(Kinds, known)}", StringComparison.Ordinal));
        if (kind < 0)
            return null;
        try
        {
            var record = (PlotEventData)Activator.CreateInstance(Kinds[kind])!;
            RecordJson.Overwrite(record, text);
            return record;
        }
        catch (JsonException error)
        {
            Log.Error($"an event of a plot can't be read: {error.Message}");
            return null;
        }
    }
}
