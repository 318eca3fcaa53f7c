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
            """{"start":0.5,"name":"名 \"a\"","note":"","at":{"x":1,"y":2,"z":3},"tint":{"r":1,"g":0,"b":0,"a":0.5},"kind":1,"parts":[{"id":7}],"sizes":[4,5]}""",
            text);
        Assert.Equal(text, RecordJson.Write(RecordJson.Read<Shot>(text)));
        Assert.Contains("\n  \"name\": ", RecordJson.Write(shot, isIndented: true));
    }

    [Fact]
    public void ATextChangesOnlyWhatItNames()
    {
        Shot shot = new() { name = "old", at = new(1f, 2f, 3f) };
        RecordJson.Overwrite(shot, """{ "at": { "y": 9 }, "sizes": [ 6 ], "unknown": { "a": [] }, "target": 3 }""");
        Assert.Equal(("old", new Vector3(1f, 9f, 3f)), (shot.name, shot.at));
        Assert.Equal([6], shot.sizes);
    }

    [Theory, InlineData("{"), InlineData("7"), InlineData("""{ "start": "x" }"""), InlineData("""{ "parts": { } }"""), InlineData("""{ "parts": [ 7 ] }""")]
    public void ADamagedTextIsRefused(string text) => Assert.ThrowsAny<JsonException>(() => RecordJson.Read<Shot>(text));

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
        public GameObject? target = null;
    }

    private sealed class Part
    {
        public int id;
    }
}
