using Client.Tests.Res;
using Client.UI.Hud;
using Engine.Rendering.Textures;
using Engine.WKit.Panels;
using Engine.WKit.Widgets;

namespace Client.Tests.UI.Hud;

public sealed class ToolkitFontTests : IDisposable
{
    private readonly ResourceWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void TextsAreWrittenInTheFontThatWasLoadedFirstUnderItsName()
    {
        _world.Write("digits.png.qvrext", "digits.png", new Texture2D(32, 16).EncodeToPng());
        WriteFont("wide", advance: 12);
        WriteFont("narrow", advance: 5);
        HUDText2.CreateWKitFont("digits", "wide.template.qvrext");
        _world.RunUntil(() => GameObject.Find("FontsRoot")?.Transform.ChildCount == 1);
        HUDText2.CreateWKitFont("digits", "narrow.template.qvrext");
        _world.RunUntil(() => GameObject.Find("FontsRoot")?.Transform.ChildCount == 2);

        HUDText2 texts = new GameObject("root", typeof(WKRoot), typeof(WKPanel)).AddComponent<HUDText2>();
        texts.Add("11", "digits", 32, 1f, default, gravity: false, placeAtOffset: true);
        _world.RunFrames(1);
        Assert.Equal(48, texts.GetComponentInChildren<WKLabel>()!.Width); // twice the size of its pictures
    }

    private void WriteFont(string name, int advance)
        => _world.Write($"{name}.template.qvrext", $"{name}.template.json", $$"""
            {
              "components": [
                { "type": "WKAtlas", "id": "atlas", "Texture": "digits.png", "Sprites": [{ "Name": "digits", "Width": 32, "Height": 16 }] },
                {
                  "type": "WKFont", "Atlas": "#atlas",
                  "BitmapFont": { "CharacterSize": 16, "BaseOffset": 12, "SpriteName": "digits", "Glyphs": [{ "Code": 49, "Width": 10, "Height": 16, "Advance": {{advance}} }] }
                }
              ]
            }
            """, needs: ("", "digits.png.qvrext"));
}
