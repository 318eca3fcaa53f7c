using Client.UI.Texts.Emoji;
using Client.UI.Texts.Inline;
using Engine.Assets;
using Engine.UI;
using Engine.UI.Canvases;
using Engine.UI.Elements;

namespace Bench;

/// <summary>Texts with emoji and links, as they come from other players.</summary>
public sealed class TextMeasurement : Measurement
{
    private const int Length = 10_000;

    private static readonly string[] WorstTexts = ["[", "[1", "[1#1#1#1#a#", "[1#a", "#", "-", "<b>", "<", "[a1", "[1#a]"];

    public override void Run(Report report)
    {
        using World world = new();
        GameObject canvas = new("canvas", typeof(Canvas));
        EmojiManager manager = new GameObject("emoji").AddComponent<EmojiManager>();
        InlineText inline = Add<InlineText>(canvas);
        inline.emojiContent = new(System.Text.Encoding.UTF8.GetBytes("name\tkey\t\tx\ty\tsize\n{smile}\t[a1]\t\t0\t0\t0.125\n"));
        EmojiText emoji = Add<EmojiText>(canvas);
        UIMesh mesh = new();

        const string Line = "Does anybody sell a good sword like this one: [0#12#0#0#item#Sword]? I'd give my shield [a1] for it [a1].";
        int round = 0;
        report.Time("line of 100 characters, two emoji and a link: read and laid out", "50 us", 1, () =>
        {
            inline.Content = ++round % 2 == 0 ? Line : Line + "!";
            inline.PopulateMesh(mesh);
        });
        Worst(report, "worst text of 10,000 characters: links", text => inline.Content = text);
        Worst(report, "worst text of 10,000 characters: emoji", text => emoji.Content = text);
        GC.KeepAlive(manager);
    }

    private static T Add<T>(GameObject canvas) where T : Text
    {
        T text = new GameObject("text", typeof(T)).GetComponent<T>()!;
        text.Transform.SetParent(canvas.Transform, keepWorldPlacement: false);
        text.RectTransform.SizeDelta = new(524f, 60f);
        return text;
    }

    private static void Worst(Report report, string name, Action<string> show)
    {
        string[] texts = [.. WorstTexts.Select(worst => string.Concat(Enumerable.Repeat(worst, Length / worst.Length)))];
        report.Time(name, "5 ms", 1, () =>
        {
            foreach (string text in texts) // all of them: the worst alone takes less
                show(text);
        });
    }
}
