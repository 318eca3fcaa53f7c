using Client.UI.Recording;
using Engine.UI;

namespace Client.Tests.UI.Recording;

public sealed class TransformDataTests : IDisposable
{
    private readonly ScriptedPanel _panel = new();

    public void Dispose() => _panel.Dispose();

    [Fact]
    public void LayoutComesBackAsItWas()
    {
        RectTransform rect = (RectTransform)_panel.Show("""{ "name": "box", "components": [{ "type": "RectTransform", "AnchoredPosition": [5, 6], "SizeDelta": [70, 80] }] }""").Transform;
        TransformData data = new(rect);
        rect.GameObject.SetActive(false);
        (rect.AnchorMin, rect.AnchorMax, rect.AnchoredPosition) = (Vector2.Zero, Vector2.One, new(1f, 2f));
        rect.LocalScale = new(3f);
        data.Restore();
        Assert.Equal((true, new Vector2(5f, 6f), new Vector2(70f, 80f), Vector3.One), (rect.GameObject.ActiveSelf, rect.AnchoredPosition, rect.Rect.Size, rect.LocalScale));
        rect.GameObject.DestroyNow();
        data.Restore();
    }
}
