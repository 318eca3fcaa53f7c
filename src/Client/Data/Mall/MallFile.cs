/*
 * Turns elements of the shop's XML into item and page objects for VXMall, which walks the file and
 * calls in here. An item takes its id from an attribute and the rest from child elements, most of
 * which carry their content in a "value" attribute. SetField chooses the target by element name,
 * and small helpers parse the text through XmlAttributes. Nothing is kept between calls, so a
 * malformed value costs the caller the element being read.
 */
using System.Globalization;
using System.Xml.Linq;
using Client.Core;

namespace Client.Data.Mall;

/// <summary>Reads the elements of the shop's file. A missing attribute counts as 0 or false, a malformed one is an error.</summary>
internal static class MallFile
{
    public static VXMallItem ReadItem(XElement element)
    {
        // The id is set before the fields, so that the error about a missing payment can name the
        // item.
        VXMallItem item = new() { ID = element.Int("id") };
        foreach (XElement field in element.Elements())
            SetField(item, field);
        return item;
    }

    /// <summary>
    /// ItemTID stays 0 here; VXMall fills it in once the items are loaded, as a page may come
    /// before them in the file.
    /// </summary>
    public static VXMallCatalog ReadPage(XElement element) => new()
    {
        Name = element.Text("name"),
        ItemList = [.. element.Elements().Select(entry => new VXMallCatalogItem
        {
            ID = entry.Int("id"),
            ShowModel = entry.Bool("showmodel"),
        })],
    };

    private static void SetField(VXMallItem item, XElement field)
    {
        // Names without a case are skipped, and a field whose element is absent keeps its default.
        // When an element is repeated, the last one wins.
        switch (field.Name.LocalName)
        {
            case "name": item.Name = Text(field); break;
            case "templ_id": item.TemplID = Int(field); break;
            case "count": item.Count = Count(field); break;
            case "is_new": item.IsNew = Bool(field); break;
            case "is_promote": item.IsPromote = Bool(field); break;
            case "is_hot": item.IsHot = Bool(field); break;
            case "is_time_limit": item.IsTimeLimit = Bool(field); break;
            case "original_price": item.OriginalPrice = Int(field); break;
            case "restrict_level_min": item.RestrictLevelMin = Int(field); break;
            case "restrict_level_max": item.RestrictLevelMax = Int(field); break;
            case "restrict_vip_level_min": item.RestrictVIPLevel = Int(field); break;
            case "restrict_prof": item.RestrictProf = Mask(field); break;
            case "restrict_gender": item.RestrictGender = Mask(field); break;
            case "sell_begin_time": item.SellBeginTime = Int(field); break;
            case "sell_end_time": item.SellEndTime = Int(field); break;
            case "cmn_uselimit_to_buy": item.cmn_uselimit_to_buy = Int(field); break;
            case "need_input_num": item.BuyType = Bool(field) ? 1 : 0; break;
            case "payments":
                // Only the first payment counts; further ones are ignored.
                XElement payment = field.Elements().FirstOrDefault()
                    ?? throw new FormatException($"shop item {item.ID} has no payment");
                item.PaymentType = payment.Int("type");
                item.CurrentPrice = payment.Int("price");
                break;
        }
    }

    private static string? Text(XElement field) => field.Text("value");

    private static int Int(XElement field) => field.Int("value");

    private static bool Bool(XElement field) => field.Bool("value");

    /// <remarks>The one number that may be left empty, but not out.</remarks>
    private static int Count(XElement element)
        => Text(element) switch
        {
            null => throw new FormatException("a shop item's count has no value"),
            "" => 0,
            _ => Int(element),
        };

    /// <summary>A hexadecimal number behind "0x".</summary>
    private static uint Mask(XElement element)
    {
        if (Text(element) is not { } text)
            return 0;
        // HexNumber accepts no prefix, so two characters are cut off first: "0x1F" is parsed as
        // "1F" and gives 31. The length check keeps AsSpan from throwing on shorter texts.
        return text.Length >= 2
            ? uint.Parse(text.AsSpan(2), NumberStyles.HexNumber)
            : throw new FormatException($"\"{text}\" is no hexadecimal number");
    }
}
