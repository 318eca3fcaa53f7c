using System.Text;
using Client.UI.Pictures;
using Engine.Assets;
using Engine.Rendering;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;
using Engine.UI;
using Engine.UI.Elements;

namespace Client.Tests.UI.Pictures;

public sealed class ImageTests : IDisposable
{
    private readonly ScriptedPanel _panel = new();
    private readonly Sprite _day = Picture("day", 200, 100), _night = Picture("night", 60, 30);

    public void Dispose() => _panel.Dispose();

    /// <remarks>The picture is 200 x 100, of which the texture has all but a third at the right.</remarks>
    [Fact]
    public void MeshImageDrawsTheOutlineOfItsSprite()
    {
        Sprite triangle = Read("""
            {
              "texture": "atlas.png", "alphaTexture": "alpha.png", "rect": [20, 0, 150, 100], "padding": [0, 0, 50, 0],
              "outline": { "vertices": [[0, 0], [100, 100], [200, 0]], "triangles": [0, 1, 2] }
            }
            """);
        GameObject panel = _panel.Show("""
            {
              "name": "panel", "components": [
                { "type": "RectTransform", "SizeDelta": [100, 100] },
                { "type": "MeshImage", "m_Sprite": "triangle", "m_PreserveAspect": true, "m_Type": "Mesh" }]
            }
            """, triangle);
        MeshImage image = panel.GetComponent<MeshImage>()!;
        Assert.Same(triangle, image.sprite);
        Assert.Equal("alpha", image.AlphaTexture!.Name);
        UIMesh mesh = new();
        image.PopulateMesh(mesh);
        Assert.Equal(3, mesh.IndexCount);
        Assert.Equal([new(-50f, -25f, 0f), new(0f, 25f, 0f), new(25f, -25f, 0f)], mesh.Vertices.ToArray().Select(vertex => vertex.Position));
        Assert.Equal([new(0.1f, 0f), new(0.6f, 1f), new(0.85f, 0f)], mesh.Vertices.ToArray().Select(vertex => vertex.TexCoord));

        image.overrideSprite = _day;
        image.PopulateMesh(mesh);
        Assert.Equal(4, mesh.VertexCount);
    }

    [Fact]
    public void ImageGoesGreyAndBack()
    {
        Image image = Add<Image>();
        image.Sprite = _day;
        Material before = image.Material!, grey = new(Graphic.DefaultMaterial), greyWithAlpha = new(Graphic.SplitAlphaMaterial);
        GrayImage gray = image.GameObject.AddComponent<GrayImage>();
        (gray.DefaultGrayMaterial, gray.ETC1GrayMaterial) = (grey, greyWithAlpha);
        _panel.Name(image.GameObject);
        _panel.Frames();
        Assert.Same(grey, image.Material);
        GrayImage copy = image.GameObject.Clone().GetComponent<GrayImage>()!;
        _panel.Frames();
        copy.ReSetParameter();
        Assert.Same(before, copy.GetComponent<Image>()!.Material);
        Run("picture:GetComponent('GrayImage'):SetParameter(0.25, nil)");
        Assert.Equal(0.25f, grey.GetFloat("_SaturationScale"));
        Assert.Equal(default, grey.GetColor("_Color1"));
        Run("picture:GetComponent('GrayImage'):ReSetParameter()");
        Assert.Same(before, image.Material);
        image.Sprite = Read("""{ "texture": "atlas.png", "alphaTexture": "alpha.png" }""");
        Run("picture:GetComponent('GrayImage'):ResetMaterial()");
        Assert.Same(greyWithAlpha, image.Material);
    }

    [Fact]
    public void SelectedPictureWaitsUntilTheObjectIsThere()
    {
        SelectImage select = Add<Image>().GameObject.AddComponent<SelectImage>();
        (select.Normal, select.Select) = (_day, _night);
        Image image = select.GetComponent<Image>()!;
        _panel.Name(select.GameObject);
        Run("select = picture:GetComponent('SelectImage') picture:SetActive(false) select:SetImage(true) picture:SetActive(true)");
        _panel.Frames();
        Assert.Same(_night, image.Sprite);
        Assert.Equal(new Vector2(60f, 30f), image.RectTransform.SizeDelta);

        Run("select:SetImage(false) picture:SetActive(false) picture:SetActive(true)");
        Assert.Same(_night, image.Sprite); // what it was told while it was away
        Run("select.Normal = nil select:SetImage(false)");
        Assert.Equal((_night, 0f), (image.Sprite, image.Color.A));
    }

    [Fact]
    public void AtlasImageFindsSpritesByTheirNames()
    {
        AtlasImage atlasImage = Add<Image>().GameObject.AddComponent<AtlasImage>();
        SpriteAsset atlas = new GameObject("atlas").AddComponent<SpriteAsset>();
        atlas.listSpriteInfor = [new() { name = "sun", sprite = _day }, new() { name = "moon", sprite = _night }, new() { name = "sun", sprite = _night }];
        _panel.Name(atlasImage.GameObject);
        _panel.Name(atlas.GameObject);
        Run("image = picture:GetComponent('AtlasImage') image:MakePixelPerfect() image.Sprite = 'sun' image:SetAtlas(atlas:GetComponent('SpriteAsset'))");
        _panel.Frames();
        Assert.Equal("day", Run("return image.Sprite"));
        Assert.Equal(new Vector2(200f, 100f), atlasImage.SourceImage!.RectTransform.SizeDelta);
        Assert.Equal("night", Run("image.Sprite = 'moon' return image.Sprite"));
        Assert.Equal("", Run("image.Sprite = 'Moon' return image.Sprite"));
    }

    [Fact]
    public void InvisibleAreasCatchPointersWithinTheirShape()
    {
        PolygonEmptyRaycast area = Add<PolygonEmptyRaycast>();
        area.lines = [Corner(-50f, -50f), Corner(50f, -50f), Corner(-50f, 50f)];
        _panel.Frames();
        Assert.True(Catches(area, -20f, -20f));
        Assert.False(Catches(area, 20f, 20f));
        area.usePolygon = false;
        Assert.False(Catches(area, -20f, -20f));

        _panel.Name(area.GameObject);
        Empty4Raycast plain = Add<Empty4Raycast>();
        Assert.True(Catches(plain, 20f, 20f));
        UIMesh mesh = new();
        plain.PopulateMesh(mesh);
        Assert.Equal(0, mesh.VertexCount);

        Transform Corner(float x, float y)
        {
            RectTransform corner = new GameObject("corner", typeof(RectTransform)).GetComponent<RectTransform>()!;
            corner.SetParent(area.Transform);
            corner.AnchoredPosition = new(x, y);
            return corner;
        }

        static bool Catches(Graphic graphic, float x, float y) => graphic.Raycast(new(640f + x, 360f + y), null);
    }

    /// <summary>Reads a sprite's file; each texture that it names has 200 x 100 pixels.</summary>
    private static Sprite Read(string file)
    {
        AssetContent content = new("triangle.sprite.json", Encoding.UTF8.GetBytes(file), (path, _) => new Texture2D(200, 100) { Name = Path.GetFileNameWithoutExtension(path) });
        return (Sprite)AssetKinds.Of(content.Path)!.Read(content)!;
    }

    private static Sprite Picture(string name, int width, int height) => new(new(width, height) { Name = name });

    private T Add<T>() where T : Graphic
    {
        GameObject picture = new("picture", typeof(RectTransform));
        picture.Transform.SetParent(_panel.Canvas.Transform, keepWorldPlacement: false);
        ((RectTransform)picture.Transform).SizeDelta = new(100f, 100f);
        return picture.AddComponent<T>();
    }

    private string? Run(string script) => _panel.Scripts.Run(script);
}
