using Bindings;
using Client.Chat.Markup;
using Client.Chat.Patterns;
using Client.Core;
using Client.Lua;
using Engine.UI.Fonts;
using Engine.WKit.Html;
using Engine.WKit.Widgets;

namespace Bench;

public sealed class ChatMeasurement : Measurement
{
    private const int Length = 10_000;

    /// <summary>Texts that make a simple matcher try everything again from each place.</summary>
    private static readonly (string Repeated, string End)[] WorstTexts =
        [("[ffffff]", "[-][-]"), ("[ffffff]", ""), ("{a:", ""), ("{a::", ""), ("[ffffff]{a:", "[-][-]"), ("[", ""), ("[a ", ""), ("\\", ""), ("<", ""),
            ("<b>", ""), ("<b></b>", ""), ("<a href=x>y", ""), ("<color=", ">"), ("&", ""), ("\n", "")];

    public override void Run(Report report)
    {
        using World world = new();
        BoundClasses.Install();
        LuaState state = LuaState.Open();
        LuaNativeApi.DoString(state.GetL(), """
            local escapes = { ["<"] = "&lt;", [">"] = "&gt;", ["&"] = "&amp;" }
            VXChatUtility.SetMsgTable({
                HtmlEscape = function(self, unit) return escapes[unit] or unit end,
                ChatItemFormatter = function(self, link, type, id) return "{item:" .. id .. ":Sword}", nil, true end,
                FormatHtmlText = function(self, key, id, name) return "<a href=" .. id .. ">" .. name .. "</a>" end,
            }, {})
            """);

        const string Line = "Does anybody sell a [ff8800]good sword[-] like this one: [item:12]? I'd give my old shield 😀 for it 😀.";
        report.Time("chat line of 100 characters to the server and to HTML", "50 us", 1,
            () => VXChatUtility.GenerateRichText(VXChatUtility.ClearItem(VXChatUtility.PreProcessChatInput(Line))));
        string[] html = [VXChatUtility.GenerateRichText(VXChatUtility.ClearItem(Line)), ""];
        html[1] = html[0].Replace("old", "new");
        WKHtmlLabel label = new GameObject("label").AddComponent<WKHtmlLabel>();
        (label.Font, label.Overflow, label.Width) = (Font.Default, LabelOverflow.ResizeHeight, 400);
        int line = 0;
        report.Time("that line as HTML, parsed and laid out with its link", "50 us", 1, () =>
        {
            label.Text = html[line++ & 1];
            world.RunFrame(0.02f);
        });
        Worst(report, "worst chat text of 10,000 characters: typed", VXChatUtility.PreProcessChatInput);
        Worst(report, "worst chat text of 10,000 characters: item links", VXChatUtility.ClearItem);
        Worst(report, "worst chat text of 10,000 characters: to HTML", VXChatUtility.GenerateRichText);
        Worst(report, "worst chat text of 10,000 characters: to a label", VXChatUtility.GeneratePlainText);

        Worst(report, "worst text of 10,000 characters: laid out as HTML", text =>
        {
            label.Text = text;
            world.RunFrame(0.02f);
            label.Text = "";
            world.RunFrame(0.02f);
            return text;
        });
        TextGenerator generator = new();
        TextSettings settings = new() { Font = Font.Default, RichText = true, Extents = new(400f, 100f) };
        Worst(report, "worst text of 10,000 characters: laid out with its tags", text =>
        {
            generator.Invalidate();
            generator.Generate(text, settings);
            return text;
        });

        // Each bracket may be read in two ways, and only the last character tells that both were wrong.
        IPatternProxy brackets = PegPatterns.Proxy();
        PegPattern inner = PegPatterns.Sequence(PegPatterns.Literal("("), PegPatterns.Choice(brackets.From, PegPatterns.Empty()));
        brackets.To = PegPatterns.Choice(PegPatterns.Sequence(inner, PegPatterns.Literal(")")), PegPatterns.Sequence(inner, PegPatterns.Literal("]")));
        string open = new('(', Length);
        report.Time("pattern that reads 10,000 brackets in two ways", "5 ms", 1, () => brackets.From.Match(open));
    }

    private static void Worst(Report report, string name, Func<string, string> convert)
    {
        (string text, _) = WorstTexts
            .Select(worst => string.Concat(Enumerable.Repeat(worst.Repeated, Length / worst.Repeated.Length)) + worst.End)
            .Select(text => (text, TimeOf(() => convert(text))))
            .MaxBy(measured => measured.Item2);
        report.Time($"{name} ({text[..6]}…{text[^4..]})", "5 ms", 1, () => convert(text));
    }

    private static long TimeOf(Action action)
    {
        long best = long.MaxValue;
        for (int round = 0; round < 20; round++)
        {
            long start = System.Diagnostics.Stopwatch.GetTimestamp();
            action();
            best = Math.Min(best, System.Diagnostics.Stopwatch.GetTimestamp() - start);
        }
        return best;
    }
}
