using System.Text;

namespace Client.Net.Protocols;

/// <summary>Puts a letter and the mark that was typed behind it together into the one letter that both are.</summary>
/// <remarks>Where no ICU library is needed, string.Normalize leaves them as they are.</remarks>
internal static class ComposedLetters
{
    /// <summary>A mark, then the small letters of Latin, Greek, Cyrillic and kana, each followed by itself with that mark. Capitals follow from them.</summary>
    private static readonly string[] Table =
    [
        "\u0300aàeèiìnǹoòuùwẁyỳâầêềôồüǜăằēḕōṑơờưừеѐиѝ",
        "\u0301aácćeégǵiíkḱlĺmḿnńoópṕrŕsśuúwẃyýzźæǽøǿâấåǻçḉêếïḯôốõṍüǘăắēḗōṓũṹơớưứαάεέηήιίοόυύωώϊΐϋΰгѓкќ",
        "\u0302aâcĉeêgĝhĥiîjĵoôsŝuûwŵyŷzẑạậẹệọộ",
        "\u0303aãeẽiĩnñoõuũvṽyỹâẫêễôỗăẵơỡưữ",
        "\u0304aāeēgḡiīoōuūyȳæǣäǟõȭöȫüǖǫǭȧǡȯȱḷḹṛṝиӣуӯ",
        "\u0306aăeĕgğiĭoŏuŭȩḝạặаӑеӗжӂийуў",
        "\u0307Iİaȧbḃcċdḋeėfḟgġhḣmṁnṅoȯpṗrṙsṡtṫwẇxẋyẏzżśṥšṧṣṩ", // a small "i" has its dot already
        "\u0308aäeëhḧiïoötẗuüwẅxẍyÿõṏūṻιϊυϋаӓеёжӝзӟиӥоӧуӱчӵыӹэӭіїәӛөӫ",
        "\u0309aảeẻiỉoỏuủyỷâẩêểôổăẳơởưử",
        "\u030Aaåuůwẘyẙ",
        "\u030Boőuűуӳ",
        "\u030Caǎcčdďeěgǧhȟiǐjǰkǩlľnňoǒrřsštťuǔzžʒǯüǚ",
        "\u030Faȁeȅiȉoȍrȑuȕѵѷ",
        "\u0311aȃeȇiȋoȏrȓuȗ",
        "\u031Boơuư",
        "\u0323aạbḅdḍeẹhḥiịkḳlḷmṃnṇoọrṛsṣtṭuụvṿwẉyỵzẓơợưự",
        "\u0324uṳ",
        "\u0325aḁ",
        "\u0326sștț",
        "\u0327cçdḑeȩgģhḩkķlļnņrŗsştţ",
        "\u0328aąeęiįoǫuų",
        "\u032Ddḓeḙlḽnṋtṱuṷ",
        "\u032Ehḫ",
        "\u0330eḛiḭuṵ",
        "\u0331bḇdḏhẖkḵlḻnṉrṟtṯzẕ",
        "\u3099うゔかがきぎくぐけげこごさざしじすずせぜそぞただちぢつづてでとどはばひびふぶへべほぼゝゞウヴカガキギクグケゲコゴサザシジスズセゼソゾタダチヂツヅテデトドハバヒビフブヘベホボワヷヰヸヱヹヲヺヽヾ",
        "\u309Aはぱひぴふぷへぺほぽハパヒピフプヘペホポ",
    ];

    private static readonly Dictionary<(char Letter, char Mark), char> Composed = new((
        from row in Table.Concat(Table.Select(row => row.ToUpperInvariant()))
        from pair in row.Skip(1).Chunk(2)
        where char.IsUpper(pair[0]) == char.IsUpper(pair[1]) // "ẗ" has no capital
        select KeyValuePair.Create((pair[0], row[0]), pair[1])).Distinct());

    private static readonly Dictionary<char, (char Letter, char Mark)> Parts = Composed.ToDictionary(pair => pair.Value, pair => pair.Key);

    public static string Compose(string text)
    {
        StringBuilder composed = new();
        foreach (char next in text)
        {
            if (composed.Length > 0 && WithMark(composed[^1], next) is { } letter)
                composed[^1] = letter;
            else
                composed.Append(next);
        }
        return composed.ToString();
    }

    /// <remarks>Some keyboards write the marks of a letter in another order: "ê" and then the dot that "ệ" has below.</remarks>
    private static char? WithMark(char letter, char mark)
        => Find(letter, mark) ?? (Parts.TryGetValue(letter, out var parts) && Find(parts.Letter, mark) is { } marked ? Find(marked, parts.Mark) : null);

    private static char? Find(char letter, char mark) => Composed.TryGetValue((letter, mark), out char composed) ? composed : null;
}
