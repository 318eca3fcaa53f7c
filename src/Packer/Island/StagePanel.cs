using System.Numerics;
using System.Text.Json.Nodes;

namespace Packer.Island;

/// <summary>Writes the panels of the stages for developers. Corners, which places count from, run from 0, 0 at the lower left to 1, 1.</summary>
internal static class StagePanel
{
    public const string Light = "#f8efdd", Dark = "#1d2b36";

    public static readonly Vector2 LowerLeft = new(0f, 0f), LowerRight = new(1f, 0f), UpperLeft = new(0f, 1f), UpperRight = new(1f, 1f), Middle = new(0.5f, 0.5f);

    /// <summary>A panel over the whole screen with what the stage is called and how it is used.</summary>
    public static JsonObject Make(string title, string hint, params ReadOnlySpan<JsonObject> parts)
    {
        JsonObject shade = Part.Named(
            "shade",
            Part.Component("RectTransform", ("AnchorMin", Part.Numbers(0f, 1f)), ("AnchorMax", Part.Numbers(1f, 1f)), ("Pivot", Part.Numbers(0.5f, 1f)), ("SizeDelta", Part.Numbers(0f, 210f))),
            Part.Component("RawImage", ("Texture", "arts/ui/shade.png"), ("TexCoords", Part.Numbers(0f, 0.98f, 1f, -0.96f)), ("Color", "#ffffff80"), ("RaycastTarget", false))).On("UI");
        return Fill("panel").Holding(
        [
            shade,
            Text("title", UpperLeft, new(36f, -30f), new(900f, 64f), title, 44, "UpperLeft"),
            Text("hint", UpperLeft, new(36f, -92f), new(1200f, 60f), hint, 21, "UpperLeft"),
            .. parts,
        ]);
    }

    /// <summary>Something as large as what it lies in.</summary>
    public static JsonObject Fill(string name, params ReadOnlySpan<JsonNode> components) => Part.Named(
        name,
        [Part.Component("RectTransform", ("AnchorMin", Part.Numbers(0f, 0f)), ("AnchorMax", Part.Numbers(1f, 1f)), ("SizeDelta", Part.Numbers(0f, 0f))), .. components]).On("UI");

    public static JsonObject Box(string name, Vector2 corner, Vector2 place, Vector2 size, params ReadOnlySpan<JsonNode> components)
    {
        JsonArray Corner() => Part.Numbers(corner.X, corner.Y);
        return Part.Named(
            name,
            [
                Part.Component(
                    "RectTransform",
                    ("AnchorMin", Corner()), ("AnchorMax", Corner()), ("Pivot", Corner()),
                    ("AnchoredPosition", Part.Numbers(place.X, place.Y)), ("SizeDelta", Part.Numbers(size.X, size.Y))),
                .. components,
            ]).On("UI");
    }

    public static JsonObject Text(string name, Vector2 corner, Vector2 place, Vector2 size, string text, int fontSize, string alignment, string color = Light)
    {
        JsonObject made = Box(name, corner, place, size, Part.Component(
            "Text", ("Content", text), ("FontSize", fontSize), ("Color", color), ("Alignment", alignment), ("RaycastTarget", false)));
        if (color == Light) // it may lie over a bright scene
            made["components"]!.AsArray().Add(Part.Component("Shadow", ("EffectColor", $"{Dark}99"), ("EffectDistance", Part.Numbers(1.5f, -2f))));
        return made;
    }

    public static JsonObject Card(string name, Vector2 corner, Vector2 place, Vector2 size)
        => Box(name, corner, place, size, Part.Component("Image", ("Sprite", "arts/ui/card.sprite.json"), ("Type", "Sliced")));

    /// <param name="name">Its object's name.</param>
    /// <param name="corner">Which corner of the panel and of the button the place tells the distance of.</param>
    /// <param name="place">Where it is.</param>
    /// <param name="size">How large it is.</param>
    /// <param name="text">Stands on it.</param>
    /// <param name="target">The id of what a press calls; none: whoever finds the button listens to it.</param>
    /// <param name="method">Its method.</param>
    public static JsonObject Button(string name, Vector2 corner, Vector2 place, Vector2 size, string text, string? target = null, string method = "")
    {
        JsonObject button = Part.Component("Button");
        if (target is not null)
            button["OnClick"] = Calling(target, method);
        return Box(name, corner, place, size, Part.Component("Image", ("Sprite", "arts/ui/button.sprite.json"), ("Type", "Sliced"), ("Color", $"{Dark}d0")), button)
            .Holding([Fill("text", Part.Component("Text", ("Content", text), ("FontSize", 20), ("Color", Light), ("Alignment", "MiddleCenter"), ("RaycastTarget", false)))]);
    }

    /// <summary>The listeners of an event: one method of something in the same file.</summary>
    public static JsonObject Calling(string target, string method)
        => new() { ["Calls"] = new JsonArray(new JsonObject { ["Target"] = $"#{target}", ["Method"] = method }) };

    public static JsonObject WithId(this JsonObject part, string id)
    {
        part["id"] = id;
        return part;
    }
}
