using System.Text;
using Engine.Assets;
using Engine.Rendering.Textures;

namespace Engine.Tests.Assets;

public sealed class DataAssetTests
{
    static DataAssetTests() => ComponentTypes.Add(typeof(DataAssetTests).Assembly);

    [Fact]
    public void RecordWithReferencesIsAnAsset()
    {
        ResPackWriter writer = new();
        writer.Add("arts/faces.png", new Texture2D(2, 2).EncodeToPng());
        writer.Add("arts/faces.asset.json", Encoding.UTF8.GetBytes("""
            { "type": "Sheet", "Number": 3, "Picture": "arts/faces.png", "Groups": [ { "Tag": "smile", "Corners": [[0, 1], [1, 1]] } ] }
            """));
        writer.Add("arts/wrong.asset.json", "{ \"type\": \"World\" }"u8.ToArray());
        ResPack pack = ResPack.CreateFromMemoryImmediate(writer.ToBytes())!;
        Sheet sheet = Assert.IsType<Sheet>(pack.Load("arts/faces.asset.json"));
        Assert.Same(pack.Load("arts/faces.png"), sheet.Picture);
        Assert.Equal(("faces", 3, "smile", Vector2.One), (sheet.Name, sheet.Number, sheet.Groups[0].Tag, sheet.Groups[0].Corners[1]));
        Assert.Null(pack.Load("arts/wrong.asset.json"));
        pack.Unload();
    }

    public sealed class Sheet : DataAsset
    {
        public int Number;
        public Texture2D? Picture;
        public List<Group> Groups = [];
    }

    public sealed class Group
    {
        public string Tag = "";
        public Vector2[] Corners = [];
    }
}
