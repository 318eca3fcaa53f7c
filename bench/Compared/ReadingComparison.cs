using System.Text.Json;
using System.Text.RegularExpressions;
using Client.Chat.Markup;
using Engine;
using Engine.Assets;
using Engine.Rendering.Textures;
using StbImageSharp;

namespace Bench.Compared;

/// <summary>Reads files and texts by the engine, and by a library that does as much of it as there is one for.</summary>
public sealed partial class ReadingComparison : Measurement
{
    public override void Run(Report report)
    {
        using SampleArt art = new();
        using World world = new();
        byte[] picture = BuiltInResources.ReadFile("models/people/wanderer.png")!.Value.ToArray();
        report.Compare(
            "pictures from PNG files, against the image package", 20,
            () => Texture2D.FromImage(picture, mipmaps: false, giveUpPixels: true)!.DestroyNow(),
            () => ImageResult.FromMemory(picture));

        Log.Enabled = false; // the isle misses its materials, which nobody sees here
        byte[] isle = BuiltInResources.ReadFile("maps/isle.template.json")!.Value.ToArray();
        report.Compare(
            "the isle with its objects, against reading its JSON", 1,
            () =>
            {
                BuiltInResources.Mount(art.Folder); // forgets what has been loaded
                BuiltInResources.Load<GameObject>("maps/isle")!.DestroyNow();
            },
            () => JsonDocument.Parse(isle).Dispose());
        Log.Enabled = true;

        const string Line = "Does anybody sell a [ff8800]good sword[-] like this one: [item:12]? I'd give my old shield for it.";
        if (VXChatUtility.PreProcessChatInput(Line) != ColorTag().Replace(Line, "$1"))
            throw new InvalidOperationException("the texts differ");
        report.Compare(
            "colour tags of a chat line, against a compiled pattern", 10_000,
            () => VXChatUtility.PreProcessChatInput(Line),
            () => ColorTag().Replace(Line, "$1"));
    }

    /// <summary>Backslashes keep what follows them as it is.</summary>
    [GeneratedRegex(@"(\\.?)|\[(?:-|[0-9a-fA-F]{6})\]", RegexOptions.Singleline)]
    private static partial Regex ColorTag();
}
