using Client.UI.Texts.Emoji;
using Engine.Rendering.Textures;
using Engine.UI;
using Engine.UI.Elements;

namespace Client.Tests.UI.Texts;

public sealed class EmojiTextTests : IDisposable
{
    private readonly ScriptedPanel _panel = new();
    private readonly EmojiManager _manager;
    private readonly EmojiText _text;

    public EmojiTextTests()
    {
        GameObject emoji = new("emoji", typeof(RectTransform));
        emoji.Transform.SetParent(_panel.Canvas.Transform, keepWorldPlacement: false);
        emoji.SetActive(false);
        _manager = emoji.AddComponent<EmojiManager>();
        _manager.PreparedAtlas = [Atlas(1, ("smile", 1), ("wave", 4)), Atlas(2, ("lamp", 1))];
        emoji.SetActive(true);
        GameObject line = new("line", typeof(EmojiText));
        line.Transform.SetParent(_panel.Canvas.Transform, keepWorldPlacement: false);
        _text = line.GetComponent<EmojiText>()!;
        _text.RectTransform.SizeDelta = new(400f, 200f);
        _text.FontSize = 20;
        _panel.Name(emoji);
    }

    private EmojiSpriteGraphic[] Graphics => [.. GameObject.FindAll<EmojiSpriteGraphic>().Where(graphic => graphic.Canvas is not null)];

    public void Dispose() => _panel.Dispose();

    [Theory]
    [InlineData("a[1#smile]b", "smile")]
    [InlineData("[#smile] [-#smile] [-3#smile] [7#smile]", "")]
    [InlineData("[x#smile][1#]", "")]
    [InlineData("[1#smile]b][1#wave][2#lamp][1#nobody]", "smile wave lamp")]
    [InlineData("[99999999999999#smile][[1#wave]", "wave")]
    [InlineData("[1#smile", "")]
    public void KnownTagsBecomeEmoji(string markup, string tags)
    {
        _text.Content = markup;
        _panel.Frames();
        Assert.Equal(tags, string.Join(' ', _text.Layouts.Select(layout => layout.Tag)));
        Assert.Empty(_panel.Scripts.Errors);
    }

    [Theory, InlineData(EmojiRenderType.Unit), InlineData(EmojiRenderType.Group)]
    public void MovingEmojiMoveAndOthersStay(EmojiRenderType kind)
    {
        _manager.RenderType = kind;
        _text.Content = "[1#smile] and [1#wave] and [2#lamp]";
        _panel.Frames(3);
        Assert.Equal(2, Graphics.Length); // one for each atlas
        Vector2[] before = PicturesOf(Graphics[0]);
        Assert.Equal(8, before.Length);
        _panel.Frames(1, 0.2f);
        _panel.Frames(2, 0.01f);
        Vector2[] after = PicturesOf(Graphics[0]);
        Assert.Equal(before[..4], after[..4]);
        Assert.Equal(before[4] + new Vector2(0.25f, 0f), after[4]);

        _text.Content = "[1#wave] in another text"; // begins with the picture that all others show
        _panel.Frames(2, 0.001f);
        Assert.Equal(after[4..], PicturesOf(Graphics[0]));

        _text.Content = "nothing";
        _panel.Frames(3);
        Assert.All(Graphics, graphic => Assert.Empty(PicturesOf(graphic)));
        _text.Content = "[2#lamp]";
        _panel.Frames(3);
        Assert.Equal(2, Graphics.Length); // used again
        _text.GameObject.SetActive(false);
        _panel.Frames(3);
        Assert.All(Graphics.Where(graphic => graphic.IsActiveAndEnabled), graphic => Assert.Empty(PicturesOf(graphic)));
    }

    [Fact]
    public void EmojiStandWithinTheTextWhereverItsLinesEnd()
    {
        (_text.RectTransform.SizeDelta, _text.VerticalOverflow) = (new(110f, 900f), Engine.UI.Fonts.VerticalOverflow.Overflow);
        _text.Content = "你好[1#smile]我们word[1#wave]word" + string.Concat(Enumerable.Repeat("[1#smile]", 120));
        _panel.Frames(3);
        Rect area = _text.RectTransform.Rect;
        Vector3[] positions = [.. _text.Layouts.Select(layout => (layout.Positions[0] + layout.Positions[2]) / 2f)];
        Assert.Equal(122, positions.Distinct().Count());
        Assert.All(positions[..60], position => Assert.True(area.Contains(new(position.X, position.Y)), $"{position}"));
    }

    [Fact]
    public void TextThatEndsEarlyShowsNoEmojiBehindItsEnd()
    {
        _text.RectTransform.SizeDelta = new(100f, 30f);
        _text.VerticalOverflow = Engine.UI.Fonts.VerticalOverflow.Truncate;
        _text.Content = "words and more words [1#smile]";
        _panel.Frames(3);
        Assert.Single(_text.Layouts[0].Positions.Distinct());
    }

    [Fact]
    public void DamagedAtlasCostsItsEmojiOnly()
    {
        _manager.FindAtlas(2)!.listSpriteGroup[0].spritegroups[0].uv = [];
        _text.Content = "[2#lamp] [1#smile]";
        _panel.Frames(3);
        Assert.StartsWith("data error", Assert.Single(_panel.Scripts.Errors));
        Assert.Equal([0, 4], Graphics.Select(graphic => PicturesOf(graphic).Length));
    }

    [Theory, InlineData(EmojiRenderType.Unit), InlineData(EmojiRenderType.Group)]
    public void EmojiFollowTheirTextWhateverIsHiddenOrGone(EmojiRenderType kind)
    {
        _manager.RenderType = kind;
        _text.GameObject.SetActive(false);
        _text.Content = "[1#smile] [1#wave]";
        _panel.Frames(2);
        _text.GameObject.SetActive(true);
        _panel.Frames(3);
        Assert.Equal(8, Graphics.Sum(graphic => PicturesOf(graphic).Length));
        Graphics[0].GameObject.Destroy();
        _panel.Frames(1);
        _text.Content = "[1#smile]";
        _panel.Frames(3);
        Assert.Equal(4, Graphics.Sum(graphic => PicturesOf(graphic).Length));
        _text.GameObject.Destroy();
        _panel.Frames(3);
        Assert.Equal(0, Graphics.Sum(graphic => PicturesOf(graphic).Length));
        Assert.Empty(_panel.Scripts.Errors);
    }

    [Fact]
    public void EmojiAppearOnceTheirAtlasIsThere()
    {
        _text.Content = "[5#smile]"; // an emoji that is known, in an atlas that isn't
        _panel.Frames(3);
        Assert.Empty(_text.Layouts);
        _manager.PushRenderAtlas(Atlas(5));
        _panel.Frames(3);
        Assert.Equal(4, Graphics.Sum(graphic => PicturesOf(graphic).Length));

        EmojiSpriteAsset atlas = _manager.FindAtlas(1)!;
        Texture? texture = atlas.texSource;
        atlas.texSource = null;
        _text.Content = "[1#smile]";
        _panel.Frames(3);
        Assert.StartsWith("missing 1 atlas", Assert.Single(_panel.Scripts.Errors));
        atlas.texSource = texture;
        _panel.Frames(3);
        Assert.Equal(4, Graphics.Sum(graphic => PicturesOf(graphic).Length));
    }

    [Fact]
    public void RenderTypeThatNobodyDrawsStopsTheManager()
    {
        _panel.Scripts.Run("EmojiManager.Instance.RenderType = 2");
        Assert.StartsWith("not support yet", Assert.Single(_panel.Scripts.Errors));
        Assert.False(_manager.Enabled);
    }

    [Fact]
    public void ScriptsAskForEmoji()
    {
        Assert.Equal("3 smile  24 true false true 2", _panel.Scripts.Run("""
            local m = EmojiManager.Instance
            return table.concat({ EmojiManager.TotalCountOfEmoji(), EmojiManager.EmojiKey(0), EmojiManager.EmojiKey(-1), EmojiManager.EmojiSize(),
                tostring(m:CanRendering('wave')), tostring(m:CanRendering_2(3)), tostring(m:FindAtlas(2) ~= nil), m:FindAtlas_2('atlas2').ID }, ' ')
            """));
        Assert.Empty(_panel.Scripts.Errors);
    }

    private static EmojiSpriteAsset Atlas(int id, params (string Tag, int Frames)[] emoji) => new()
    {
        ID = id,
        AssetName = $"atlas{id}",
        texSource = new Texture2D(4, 4),
        listSpriteGroup = [.. emoji.Select(one => new SpriteInfoGroup
        {
            tag = one.Tag,
            spritegroups = [.. Enumerable.Range(0, one.Frames).Select(frame => new SpriteInfo
            {
                uv = [new(frame * 0.25f, 1f), new(frame * 0.25f + 0.25f, 1f), new(frame * 0.25f + 0.25f, 0f), new(frame * 0.25f, 0f)],
            })],
        })],
    };

    private static Vector2[] PicturesOf(EmojiSpriteGraphic graphic)
    {
        UIMesh mesh = new();
        graphic.PopulateMesh(mesh);
        return [.. mesh.Vertices.ToArray().Select(vertex => vertex.TexCoord)];
    }
}
