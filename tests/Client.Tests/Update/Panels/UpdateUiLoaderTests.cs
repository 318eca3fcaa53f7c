/*
 * Checks that UpdateUiLoader builds panels from mounted templates, puts them under the UI root and
 * closes them again. The constructor writes one template, a box with a label, into a temporary
 * folder and mounts it, so "box" can be loaded while other names give null. Dispose closes the
 * panels before the world goes.
 */
using Client.UI;
using Client.Update.Panels;
using Engine.Assets;
using Engine.UI.Fonts;
using Engine.WKit.Widgets;

namespace Client.Tests.Update.Panels;

public sealed class UpdateUiLoaderTests : IDisposable
{
    private readonly World _world = new();
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;
    private readonly UpdateUiLoader _loader = UpdateUiLoaderHolder.GetLoader();

    public UpdateUiLoaderTests()
    {
        // The loader finds a panel by the file name in front of ".template.json".
        File.WriteAllText(
            Path.Join(_folder, "box.template.json"),
            """{ "name": "box", "components": [{ "type": "WKLabel", "Text": "hello" }] }""");
        BuiltInResources.Mount(_folder);
    }

    public void Dispose()
    {
        _loader.CloseAll();
        _world.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void PanelsAreMadeUnderTheRootAndClosedTogether()
    {
        WKLabel first = _loader.FindComponent<WKLabel>("box")!, second = _loader.FindComponent<WKLabel>("box")!;
        Assert.NotSame(first, second);
        Assert.Equal("hello", second.Text);
        Assert.Same(Font.Default, second.Font);
        Assert.Same(GUIRoot.GetUIRootObj().Transform, first.Transform.Parent);

        Assert.Null(_loader.FindComponent<WKSprite>("box")); // though the panel is there
        GameObject stranger = new("stranger");
        // Close also destroys an object that the loader hasn't made.
        _loader.Close(stranger);
        // CloseAll must cope with a panel that is already gone, and with a second call that finds
        // none.
        first.GameObject.Destroy(); // by itself
        _loader.CloseAll();
        _loader.CloseAll();
        _world.RunFrame(0.02f);
        Assert.False(second.Exists() || stranger.Exists());
        Assert.Empty(GameObject.FindAll<WKLabel>());
    }

    [Fact]
    public void MissingPanelIsNone()
    {
        Assert.Null(_loader.LoadPanel("missing"));
        Assert.Null(_loader.FindComponent<WKLabel>("missing"));
    }
}
