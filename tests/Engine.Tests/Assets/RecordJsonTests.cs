using System.Text.Json;
using Engine.Assets;

namespace Engine.Tests.Assets;

public sealed class RecordJsonTests
{
    [Fact]
    public void ARecordIsWrittenByItsFieldsAndReadsBack()
    {
        Shot shot = new() { start = 0.5f, name = "名 \"a\"", at = new(1f, 2f, 3f), tint = new(1f, 0f, 0f, 0.5f), kind = Space.World, parts = [new() { id = 7 }] };
        string text = RecordJson.Write(shot);
        Assert.Equal(
            """{"start":0.5,"name":"名 \"a\"","note":"","at":{"x":1,"y":2,"z":3},"tint":{"r":1,"g":0,"b":0,"a":0.5},"kind":1,"parts":[{"id":7}],"sizes":[4,5],"notes":[]}""",
            text);
        Assert.Equal(text, RecordJson.Write(RecordJson.Read<Shot>(text)));
        Assert.Contains("\n  \"name\": ", RecordJson.Write(shot, isIndented: true));
    }

    [Fact]
    public void GroupsOfNumbersReadBack()
    {
        Shape shape = new()
        {
            area = new(1f, 2f, 3f, 4f), ink = new(255, 128, 0, 7), box = new(new(1f, 2f, 3f), new(2f, 4f, 6f)),
            curve = new(new(0f, 1f, 0f, float.PositiveInfinity), new(0.5f, 2f)), turn = Quaternion.Identity,
        };
        string text = RecordJson.Write(shape);
        Assert.Equal("""
            {"area":{"x":1,"y":2,"width":3,"height":4},"ink":{"r":255,"g":128,"b":0,"a":7},
            "box":{"center":{"x":1,"y":2,"z":3},"size":{"x":2,"y":4,"z":6}},
            "curve":[{"time":0,"value":1,"inTangent":0,"outTangent":1e99},{"time":0.5,"value":2,"inTangent":0,"outTangent":0}],
            "turn":{"x":0,"y":0,"z":0,"w":1},"steps":[]}
            """.ReplaceLineEndings(""), text);
        Shape read = RecordJson.Read<Shape>(text);
        Assert.Equal(text, RecordJson.Write(read));
        Assert.Equal(1f, read.curve!.Evaluate(0.4f));
        RecordJson.Overwrite(read, """{ "box": { "size": { "y": 8 } }, "ink": { "a": 255 }, "area": { "width": 9 }, "steps": [ null, 2 ] }""");
        Assert.Equal((new Bounds(new(1f, 2f, 3f), new(2f, 8f, 6f)), new Color32(255, 128, 0), new Rect(1f, 2f, 9f, 4f)), (read.box, read.ink, read.area));
        Assert.Equal([0f, 2f], read.steps);
    }

    [Fact]
    public void ATextChangesOnlyWhatItNames()
    {
        Shot shot = new() { name = "old", at = new(1f, 2f, 3f) };
        RecordJson.Overwrite(shot, """{ "at": { "y": 9 }, "sizes": [ 6 ], "parts": null, "unknown": { "a": [] }, "target": 3 }""");
        Assert.Equal(("old", new Vector3(1f, 9f, 3f)), (shot.name, shot.at));
        Assert.Equal([6], shot.sizes);
        Assert.Empty(shot.parts);
    }

    [Theory]
    [InlineData("{"), InlineData("7"), InlineData("""{ "start": "x" }"""), InlineData("""{ "parts": { } }""")]
    [InlineData("""{ "parts": [ 7 ] }"""), InlineData("""{ "at": { "x": "y" } }"""), InlineData("""{ "notes": [ { } ] }""")]
    [InlineData("""{ "start": { } }"""), InlineData("""{ "kind": { } }"""), InlineData("""{ "\ud800": 1 }"""), InlineData("""{ "name": "\udc00" }"""), InlineData("""{ "~": 1 }""")]
    public void ADamagedTextIsRefused(string text)
        => Assert.ThrowsAny<JsonException>(() => RecordJson.Read<Shot>(text.Replace('~', '\ud800'))); // attributes can't hold half a pair

    private class Timed
    {
        public float start;
    }

    private sealed class Shot : Timed
    {
        public string? name, note = null;
        public Vector3 at;
        public Color tint;
        public Space kind;
        public List<Part> parts = [];
        public int[] sizes = [4, 5];
        public List<string> notes = [];
        public GameObject? target = null;
    }

    private sealed class Shape
    {
        public Rect area;
        public Color32 ink;
        public Bounds box;
        public AnimationCurve? curve;
        public Quaternion turn;
        public List<float> steps = [];
    }

    private sealed class Part
    {
        public int id;
    }
}
