using Client.UI;
using Client.Update.Panels;
using Engine.Assets;
using Engine.UI.Elements;

namespace Client.Tests.Update.Panels;

public sealed class UpdateUiLoaderTests : IDisposable
{
    private readonly World _world = new();
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;
    private readonly UpdateUiLoader _loader = UpdateUiLoaderHolder.GetLoader();

    public UpdateUiLoaderTests()
    {
        File.WriteAllText(
            Path.Join(_folder, "box.template.json"),
            """{ "name": "box", "components": [{ "type": "RectTransform" }, { "type": "Text", "Content": "hello" }] }""");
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
        Text first = _loader.FindComponent<Text>("box")!, second = _loader.FindComponent<Text>("box")!;
        Assert.NotSame(first, second);
        Assert.Equal("hello", second.Content);
        Assert.Same(GUIRoot.GetEUIRootObj().Transform, first.Transform.Parent);

        Assert.Null(_loader.FindComponent<Image>("box")); // though the panel is there
        GameObject stranger = new("stranger");
        _loader.Close(stranger);
        first.GameObject.Destroy(); // by itself
        _loader.CloseAll();
        _loader.CloseAll();
        _world.RunFrame(0.02f);
        Assert.False(second.Exists() || stranger.Exists());
        Assert.Empty(GameObject.FindAll<Text>());
    }

    [Fact]
    public void MissingPanelIsNone()
    {
        Assert.Null(_loader.LoadPanel("missing"));
        Assert.Null(_loader.FindComponent<Text>("missing"));
    }
}
