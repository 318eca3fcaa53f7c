using System.Text;
using Engine.Assets;
using Engine.Device;
using Engine.UI.Elements;
using Engine.WKit.Widgets;

namespace Client.UI.Texts;

/// <summary>What the game says, in the player's language. Texts are written in English; one table holds the other languages.</summary>
[ForScripts]
public static class Translation
{
    /// <remarks>
    /// A text is a block of lines, one for each language in their order; an empty line ends it, "\n" stands for a line feed.
    /// </remarks>
    private const string TableFile = "texts.txt";

    private const string Preference = "settings.language";

    private static readonly string[] All = ["en", "zh"];

    private static Dictionary<string, string[]> _table = []; // by the text in any language

    /// <summary>Codes of the languages that a player can choose.</summary>
    public static string[] Languages => [.. All];

    /// <summary>The chosen one, at first that of the system. It is kept for the next run.</summary>
    public static string Language
    {
        get => field ??= Known(Preferences.GetString(Preference)) ?? Known(DeviceInfo.Language) ?? All[0];
        set
        {
            field = Known(value) ?? throw new ArgumentException($"the game doesn't speak \"{value}\"", nameof(value));
            Preferences.SetString(Preference, value);
        }
    }

    /// <summary>A text of the game in the player's language; a text that isn't in the table stays as it is.</summary>
    public static string Of(string text)
        => Table.TryGetValue(text, out string[]? row) ? row[Array.IndexOf(All, Language)] : text;

    /// <summary>The same for a text with values in it, which stands in the table with "{0}" in their place.</summary>
    [NotForScripts]
    public static string Format(FormattableString text)
        => string.Format(Of(text.Format), text.GetArguments());

    /// <summary>Translates all texts of a panel but <see cref="PlayersWords"/>, also after the player has chosen another language.</summary>
    public static void Apply(GameObject panel)
    {
        foreach (Text text in OwnTexts<Text>(panel))
            text.Content = Of(text.Content);
        foreach (WKLabel label in OwnTexts<WKLabel>(panel))
            label.Text = Of(label.Text);
    }

    /// <remarks>Read again as long as there is none: a text may be asked for before the built-in resources are there.</remarks>
    private static Dictionary<string, string[]> Table => _table.Count > 0 ? _table : _table = ReadTable();

    private static IEnumerable<T> OwnTexts<T>(GameObject panel) where T : Component
        => panel.GetComponentsInChildren<T>(includeInactive: true).Where(text => text.GetComponent<PlayersWords>() is null);

    private static string? Known(string code) => Array.Find(All, language => language == code);

    private static Dictionary<string, string[]> ReadTable()
    {
        Dictionary<string, string[]> table = [];
        string file = BuiltInResources.ReadFile(TableFile) is { } content ? Encoding.UTF8.GetString(content.Span) : "";
        foreach (string block in file.ReplaceLineEndings("\n").Split("\n\n", StringSplitOptions.RemoveEmptyEntries))
        {
            string[] row = [.. block.Trim('\n').Split('\n').Select(line => line.Replace("\\n", "\n", StringComparison.Ordinal))];
            if (row.Length != All.Length)
            {
                Log.Warning($"{TableFile}: \"{row[0]}\" isn't there in each language");
                continue;
            }
            foreach (string text in row)
                table.TryAdd(text, row);
        }
        return table;
    }
}
