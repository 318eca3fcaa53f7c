using System.Text;
using Client.Chat.Patterns;
using Client.Chat.Patterns.Rewriting;
using Client.Chat.Patterns.Rules;
using Client.Net.Buffers;
using static Client.Chat.Patterns.Rewriting.ChatPegCaptor;
using static Client.Chat.Patterns.Rules.ChatPegGrammar;
using static Client.Chat.Patterns.Rules.PegRule;

namespace Client.Chat.Markup;

/// <summary>Item links: a type of up to five letters and up to three values, in square brackets.</summary>
public static partial class VXChatUtility
{
    private static PegPattern? _itemLinks; // never changes once it is made

    /// <summary>Turns a typed text into the one to send, and collects what the scripts know about its items.</summary>
    public static string InputToClient(string text, out Octets? itemData)
        => RewriteLinks(text, LinkDirection.Input, typeToClear: null, out itemData);

    /// <summary>Turns a text from the server into the one to show.</summary>
    public static string ServerToText(string text, Octets? itemData)
    {
        S2CItem_ParseData(itemData); // the scripts keep what they need to write the links
        return RewriteLinks(text, LinkDirection.Server, typeToClear: null, out _);
    }

    /// <summary>As <see cref="InputToClient"/>, without the item data.</summary>
    public static string ClearItem(string text) => InputToClient(text, out _);

    /// <summary>Takes the links of one type out of a text. Without a type it stays as it is.</summary>
    public static string ClearItemByType(string text, string? type) => RewriteLinks(text, LinkDirection.Server, type ?? "", out _);

    private static string RewriteLinks(string text, LinkDirection direction, string? typeToClear, out Octets? itemData)
    {
        StringBuilder result = new();
        LinkContext context = new(direction, typeToClear, ReplaceCaptor.CreateSink(result));
        Match(_itemLinks ??= MakeItemLinks(), text).ProcessCapture(context);
        itemData = context.ItemData;
        return result.ToString();
    }

    private static PegPattern MakeItemLinks()
    {
        PegRule escaped = P("\\") + 1;
        PegRule type = (Range('a', 'z') | Range('A', 'Z') | "_").Between(1, 5);
        PegRule separators = Repeat(Set(" ,:"), 0);
        PegRule someSeparators = Repeat(Set(" ,:"), 1);
        PegRule unit = !Set(" ,:[]") + 1;
        PegRule value = Repeat(unit, 1);
        PegRule close = separators + "]";

        PegRule third = someSeparators + Capture(value, Field(3)) + close;
        PegRule second = someSeparators + Capture(value, Field(2)) + If(close).Then().Else(third);
        PegRule first = If(someSeparators).Then(Capture(value, Field(1))).Else(Capture(unit.Between(1, 4), Field(1)));
        PegRule link = "[" + separators + Capture(type, Field(0)) + If(close).Then().Else(first + If(close).Then().Else(second));

        PegRule body = Capture(Repeat(escaped | Capture(link, new ItemLinkCaptor()) | 1, 0), ReplaceCaptor.Substitute(null));
        return Capture(body, state => ((LinkContext)state.ProcessParam!).Sink);
    }

    /// <summary>One conversion, as the captors see it.</summary>
    private sealed class LinkContext(LinkDirection direction, string? typeToClear, ReplaceCaptor.IStringSink sink)
    {
        public LinkDirection Direction => direction;

        /// <summary>The links of this type go, and all others stay; none: the scripts write the links.</summary>
        public string? TypeToClear => typeToClear;

        public ReplaceCaptor.IStringSink Sink => sink;

        /// <summary>What the scripts gave for the links so far, one after the other.</summary>
        public Octets? ItemData { get; private set; }

        public void Add(Octets data) => ItemData = ItemData?.insert(ItemData.Size(), data) ?? new(data);
    }

    private sealed class ItemLinkCaptor : ReplaceCaptor.CustomCaptor
    {
        protected override object OnOpen(ReplaceCaptor.IStringSink sink, ICaptorState state) => new PegTextSlice[4];

        protected override void OnClose(ReplaceCaptor.IStringSink sink, ICaptorState state, object? value)
            => ReplaceCaptor.Append(sink, TextFor(state.Capture.ToString(), (PegTextSlice[])value!, (LinkContext)state.ProcessParam!));

        private static string TextFor(string link, PegTextSlice[] fields, LinkContext context)
        {
            string type = fields[0].ToString();
            if (context.TypeToClear is { } unwanted)
                return type == unwanted ? "" : link;
            string? text = FormatItemLink(
                link, type, fields[1].ToString(), fields[2].ToString(), context.Direction == LinkDirection.Input, out Octets? data);
            if (data is not null)
                context.Add(data);
            return text ?? link;
        }
    }
}
