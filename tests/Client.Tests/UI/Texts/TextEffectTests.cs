using Client.UI.Texts.Effects;
using Engine.UI.Elements;
using Engine.UI.Layout;

namespace Client.Tests.UI.Texts;

public sealed class TextEffectTests : IDisposable
{
    private readonly ScriptedPanel _panel = new();

    public void Dispose() => _panel.Dispose();

    [Theory]
    [InlineData("abc\nde\nfghi", TextAnchor.UpperLeft, "0 1 2 3 0 1 2 0 1 2 3")]
    [InlineData("abc\nde\nfghi", TextAnchor.MiddleCenter, "-1 0 1 2 -0.5 0.5 1.5 -1.5 -0.5 0.5 1.5")]
    [InlineData("abc\nde\nfghi", TextAnchor.LowerRight, "-2 -1 0 1 -1 0 1 -3 -2 -1 0")]
    [InlineData("abcd", TextAnchor.UpperCenter, "-2 -1 0 1")]
    [InlineData("abcd", TextAnchor.UpperRight, "-4 -3 -2 -1")]
    [InlineData("ab\n", TextAnchor.UpperCenter, "-0.5 0.5 1.5")]
    public void SpacedLinesStayWhereTheAlignmentHoldsThem(string content, TextAnchor alignment, string steps)
    {
        Text text = new GameObject("text", typeof(Text), typeof(AdaptationTextSpacing)).GetComponent<Text>()!;
        (text.Content, text.Alignment) = (content, alignment);
        UIMesh mesh = Quads(content.Length);
        text.GetComponent<AdaptationTextSpacing>()!.ModifyMesh(mesh);
        Assert.Equal(steps, string.Join(' ', mesh.Vertices.ToArray().Chunk(4).Select(quad => quad.Select(vertex => vertex.Position.X).Distinct().Single())));
    }

    [Fact]
    public void SpacedLinesAreThoseThatAreSeen()
    {
        Text text = new GameObject("text", typeof(Client.UI.Texts.Inline.InlineText), typeof(TextSpacing)).GetComponent<Text>()!;
        text.Content = "[8#0#0#0#item#a]\nbc";
        UIMesh mesh = Quads(4);
        text.GetComponent<TextSpacing>()!.ModifyMesh(mesh);
        Assert.Equal([0f, 1f, 0f, 1f], mesh.Vertices.ToArray().Chunk(4).Select(quad => quad[0].Position.X));
    }

    [Fact]
    public void HebrewLettersMoveApartToo()
    {
        Text text = new GameObject("text", typeof(Text), typeof(TextSpacing)).GetComponent<Text>()!;
        text.Content = "a אבג b";
        text.Generator.Generate(text.Content, text.GetGenerationSettings(new(500f, 50f)));
        UIMesh mesh = Quads(text.Content.Length);
        text.GetComponent<TextSpacing>()!.ModifyMesh(mesh);
        Assert.Equal([0f, 1f, 4f, 3f, 2f, 5f, 6f], mesh.Vertices.ToArray().Chunk(4).Select(quad => quad[0].Position.X));
    }

    [Fact]
    public void OutlinesLieBelowTheGraphic()
    {
        GameObject picture = new("picture", typeof(Image), typeof(Outline8), typeof(CircleOutline));
        Outline8 eight = picture.GetComponent<Outline8>()!;
        eight.EffectDistance = new(2f, 3f);
        UIMesh mesh = Quads(1);
        eight.ModifyMesh(mesh);
        Assert.Equal(
            [new(-2f, -3f), new(-2f, 0f), new(-2f, 3f), new(0f, -3f), new(0f, 3f), new(2f, -3f), new(2f, 0f), new(2f, 3f), new(0f, 0f)],
            Copies(mesh));

        CircleOutline circles = picture.GetComponent<CircleOutline>()!;
        circles.EffectDistance = new(4f, 4f);
        mesh = Quads(1);
        circles.ModifyMesh(mesh);
        Vector2[] copies = Copies(mesh);
        Assert.Equal([2f, 2f, 2f, 2f, 4f, 4f, 4f, 4f, 4f, 4f, 0f], copies.Select(copy => MathF.Round(copy.Length(), 3)));
        Assert.Equal((copies[0].X, 4f), (copies[0].Y, MathF.Round(copies[4].X, 3)));

        _panel.Name(picture);
        Assert.Equal("1 2 1", _panel.Scripts.Run("""
            local c = picture:GetComponent('CircleOutline')
            c.circleCount, c.firstSample, c.sampleIncrement = 0, 1, -5
            return c.circleCount .. ' ' .. c.firstSample .. ' ' .. c.sampleIncrement
            """));
        Assert.Equal("45 12000 6", _panel.Scripts.Run("""
            local c, corner, triangle = picture:GetComponent('CircleOutline'), UIVertex.UIVertex({}, Color32.Color32(9, 9, 9, 9)), UIMesh.UIMesh()
            c.circleCount, c.firstSample, c.sampleIncrement = 2, 6, 2
            triangle:AddTriangles({ corner, corner, corner })
            c:ModifyMesh(triangle)
            local corners = triangle.VertexCount
            c.circleCount = 12000
            c:ModifyVertices({ corner })
            triangle:Clear()
            triangle:AddTriangles({ corner, corner, corner })
            c:ModifyMesh(triangle)
            return corners .. ' ' .. c.circleCount .. ' ' .. c.firstSample
            """));
    }

    private static Vector2[] Copies(UIMesh mesh)
        => [.. mesh.Vertices.ToArray().Chunk(6).Select(copy => new Vector2(copy[0].Position.X, copy[0].Position.Y))];

    private static UIMesh Quads(int count)
    {
        UIMesh mesh = new();
        for (int i = 0; i < count; i++)
            mesh.AddQuad(default(UIVertex), default, default, default);
        return mesh;
    }
}
