using System.Globalization;
using System.Text;
using System.Text.Json;
using Engine.Assets;

namespace Client.Skills.Acts;

/// <summary>An act as its file describes it.</summary>
/// <remarks>The first line of the file holds the seconds of the act. Two lines follow for each event: its kind, and its record as JSON.</remarks>
public sealed class SkillActionJson
{
    /// <summary>What its file is called; empty for one without a file.</summary>
    public string Name { get; init; } = "";

    /// <summary>Seconds; 0 or less: the act has no end.</summary>
    public float Duration = 3f;

    public List<SkillPerformEventData> Events = [];

    /// <summary>Reads the text of a file. Events of unknown kinds are left out.</summary>
    /// <exception cref="InvalidDataException">The text is damaged.</exception>
    public static SkillActionJson Parse(string text, string name = "")
    {
        string[] lines = text.TrimEnd().Split('\n'); // editors end the last line too
        bool isNumber = float.TryParse(lines[0], NumberStyles.Float, null, out float duration) && float.IsFinite(duration);
        SkillActionJson act = new() { Name = name, Duration = isNumber ? duration : 0f };
        for (int i = 1; i < lines.Length; i += 2)
        {
            if (!int.TryParse(lines[i], out int kind) || i + 1 == lines.Length)
                throw new InvalidDataException($"line {i + 1}: the kind of an event and its record are expected");
            try
            {
                if (SkillActFactory.CreateData((PerformEventKind)kind, lines[i + 1]) is { } data)
                    act.Events.Add(data);
                else
                    Log.Warning($"the act \"{name}\", line {i + 1}: there is no event of the kind {kind}");
            }
            catch (JsonException error)
            {
                throw new InvalidDataException($"line {i + 2}: {error.Message}", error);
            }
        }
        return act;
    }

    /// <summary>The text of the file.</summary>
    public override string ToString()
    {
        StringBuilder text = new(Duration.ToString("G7"));
        foreach (SkillPerformEventData data in Events)
            text.Append('\n').Append((int)data.Kind).Append('\n').Append(RecordJson.Write(data));
        return text.ToString();
    }
}
