using Client.UI.Pictures;
using Engine.Particles;
using Engine.Rendering;
using Engine.Rendering.Views;
using Engine.UI;
using Engine.UI.Elements;

namespace Client.Tests.UI.Pictures;

public sealed class DrawLineTests : IDisposable
{
    private readonly ScriptedPanel _panel = new();

    public void Dispose() => _panel.Dispose();

    [Fact]
    public void EachPressDrawsALineAndTheImageShowsItsPartOfThePicture()
    {
        GameObject picture = new("picture", typeof(RectTransform));
        picture.Transform.SetParent(_panel.Canvas.Transform, keepWorldPlacement: false);
        ((RectTransform)picture.Transform).SizeDelta = new(640f, 360f);
        DrawLine pad = new GameObject("pad").AddComponent<DrawLine>();
        pad.img = picture.AddComponent<RawImage>();
        _panel.Frames();
        Camera camera = pad.GetComponent<Camera>()!;
        Assert.Same(camera.TargetTexture, pad.img.Texture);
        Assert.Equal(new Rect(0.25f, 0.25f, 0.5f, 0.5f), pad.img.TexCoords);

        _panel.Press(0f, 0f);
        _panel.Frames(2);
        _panel.MoveTo(50f, 0f);
        _panel.Release();
        _panel.MoveTo(90f, 0f);
        _panel.Click(0f, 100f);
        Assert.Equal([2, 1], pad.GetComponentsInChildren<LineRenderer>().Select(line => line.PositionCount));
        _panel.Press(0f, 0f);
        pad.GameObject.SetActive(false);
        _panel.Release();
        pad.GameObject.SetActive(true);
        _panel.MoveTo(50f, 0f);
        Assert.Equal([2, 1, 1], pad.GetComponentsInChildren<LineRenderer>().Select(line => line.PositionCount));
        pad.Clear();
        _panel.Frames();
        Assert.Empty(pad.GetComponentsInChildren<LineRenderer>());
    }
}
